#include "servers/gameserver/catalogue/Section.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "rules/Catalogues.h"

Section::Section(Json json, std::string place) : json(std::move(json)), place(std::move(place)) {}

void Section::Fail(const std::string& key, const std::string& problem) const {
    throw std::runtime_error(Tell(key, problem));
}

// The message includes the value, if it is short. For a misspelt key, the value doesn't matter.
std::string Section::Tell(const std::string& key, const std::string& problem) const {
    const auto value = known.contains(key) ? json.find(key) : json.end();
    const bool isShort = value != json.end() && value->is_primitive();
    return place + key + " " + (isShort ? value->dump() + " " : "") + problem;
}

const Json* Section::Find(const char* key) const {
    known.insert(key);
    auto found = json.find(key);
    return found == json.end() ? nullptr : &*found;
}

const Json& Section::Get(const char* key) const {
    const Json* value = Find(key);
    if (!value) Fail(key, "is missing");
    return *value;
}

bool Section::Has(const char* key) const {
    return Find(key);
}

static std::string Range(double least, double most) {
    char text[80];
    std::snprintf(text, sizeof text, "from %.10g to %.10g", least, most);
    return text;
}

int Section::Int(const char* key, int least, int most) const {
    const Json& value = Get(key);
    if (!value.is_number_integer() || value < least || value > most) Fail(key, "must be a whole number " + Range(least, most));
    return value;
}

int Section::Int(const char* key, int least, int most, int otherwise) const {
    return Find(key) ? Int(key, least, most) : otherwise;
}

double Section::Number(const char* key, double least, double most) const {
    const Json& value = Get(key);
    if (!value.is_number() || value < least || value > most) Fail(key, "must be a number " + Range(least, most));
    return value;
}

double Section::Number(const char* key, double least, double most, double otherwise) const {
    return Find(key) ? Number(key, least, most) : otherwise;
}

bool Section::Flag(const char* key, bool otherwise) const {
    const Json* value = Find(key);
    if (value && !value->is_boolean()) Fail(key, "must be true or false");
    return value ? value->get<bool>() : otherwise;
}

std::string Section::Text(const char* key) const {
    const Json& value = Get(key);
    if (!value.is_string() || value.get_ref<const std::string&>().empty()) Fail(key, "must be a text");
    return value;
}

std::string Section::Text(const char* key, const char* otherwise) const {
    return Find(key) ? Text(key) : otherwise;
}

std::vector<std::string> Section::Texts(const char* key) const {
    const Json& list = Get(key);
    if (!list.is_array() || !std::ranges::all_of(list, &Json::is_string)) Fail(key, "must be a list of texts");
    return list;
}

std::string Section::OneOf(const char* key, const std::vector<std::string>& names) const {
    std::string text = Text(key), all;
    for (const std::string& name : names) {
        if (text == name) return text;
        all += (all.empty() ? "" : ", ") + name;
    }
    Fail(key, "must be one of: " + all);
}

Price Section::ToPrice(const char* key, const Json& value) const {
    Price price;
    char currency[8] = "", rest = 0;
    bool read =
        value.is_string() && std::sscanf(value.get_ref<const std::string&>().c_str(), "%9lld %7s %c", &price.amount, currency, &rest) == 2;
    price.gold = std::string_view(currency) == "gold";
    if (!read || price.amount < 0 || (!price.gold && std::string_view(currency) != "silver"))
        Fail(key, "must be a price like \"4000 silver\" or \"5 gold\"");
    return price;
}

Price Section::PriceOf(const char* key) const {
    return ToPrice(key, Get(key));
}

std::vector<Price> Section::Prices(const char* key) const {
    std::vector<Price> prices;
    if (!Get(key).is_array()) Fail(key, "must be a list");
    for (auto& value : Get(key)) prices.push_back(ToPrice(key, value));
    return prices;
}

std::vector<double> Section::Numbers(const char* key, double least, double most) const {
    std::vector<double> numbers;
    if (!Get(key).is_array()) Fail(key, "must be a list");
    for (auto& value : Get(key)) {
        if (!value.is_number() || value < least || value > most) Fail(key, "must hold numbers " + Range(least, most));
        numbers.push_back(value);
    }
    return numbers;
}

std::vector<int> Section::Ints(const char* key, int least, int most) const {
    const std::vector<double> numbers = Numbers(key, least, most);
    if (std::ranges::any_of(numbers, [](double each) { return each != std::floor(each); })) Fail(key, "must hold whole numbers");
    return {numbers.begin(), numbers.end()};
}

Section Section::Part(const char* key) const {
    if (!Get(key).is_object()) Fail(key, "must be an object");
    return Section(Get(key), place + key + ".");
}

std::vector<Section> Section::List(const char* key) const {
    std::vector<Section> parts;
    if (!Get(key).is_array()) Fail(key, "must be a list");
    for (auto& value : Get(key)) {
        std::string name = RowName(value);
        name = std::string(key) + "[" + (name.empty() ? std::to_string(parts.size()) : name) + "]";
        if (!value.is_object()) Fail(name, "must be an object");
        parts.push_back(Section(value, place + name + "."));
    }
    return parts;
}

void Section::NothingElse() const {
    for (auto& [key, value] : json.items())
        if (!known.contains(key)) Fail(key, "is no key of this place");
}
