#include "engine/net/OrderedJson.h"

#include <algorithm>
#include <map>
#include <span>
#include <string>
#include <vector>

namespace {
using Json = nlohmann::ordered_json;

// The library's own builder adds members one by one, and an object that outgrows its memory copies everything below it. This one builds a
// list or an object at its end, when its size is known.
class Builder {
public:
    explicit Builder(size_t deepest, bool throws = true) : deepest(deepest), throws(throws) {
        members.reserve(32);
        starts.reserve(8);
    }
    Json Take() { return std::move(members.front().value); }

    // Called by the parser.
    bool null() { return Add(nullptr); }
    bool boolean(bool value) { return Add(value); }
    bool number_integer(Json::number_integer_t value) { return Add(value); }
    bool number_unsigned(Json::number_unsigned_t value) { return Add(value); }
    bool number_float(Json::number_float_t value, const std::string&) { return Add(value); }
    bool string(const std::string& value) { return Add(value); }
    bool binary(const Json::binary_t& value) { return Add(value); }
    bool key(const std::string& key) {
        nextKey = key;
        return true;
    }
    bool start_array(size_t) { return Open(); }
    bool start_object(size_t) { return Open(); }

    bool end_array() {
        auto& list = Close<Json::array_t>();
        for (Member& member : Inner()) list.push_back(std::move(member.value));
        return DropInner();
    }

    bool end_object() {
        auto& object = Close<Json::object_t>();
        const bool isLong = Inner().size() > 50;    // strangers send 20,000 members, and comparing each with all others takes half a second
        std::map<std::string_view, size_t> places;  // it points to the keys, which therefore stay in Inner
        for (auto& [key, value] : Inner()) {
            const size_t place = isLong ? places.try_emplace(key, object.size()).first->second : size_t(object.find(key) - object.begin());
            if (place == object.size())
                object.emplace_back(isLong ? key : std::move(key), std::move(value));
            else
                object.begin()[ptrdiff_t(place)].second = std::move(value);
        }
        return DropInner();
    }

    template <class Error>
    bool parse_error(size_t, const std::string&, const Error& error) {
        if (throws) throw error;
        return false;
    }

private:
    struct Member {
        std::string key;  // unused in a list
        Json value;
    };

    template <class Value>
    bool Add(const Value& value) {
        members.emplace_back(std::move(nextKey), value);
        return true;
    }

    bool Open() {
        if (starts.size() == deepest) return parse_error(0, "", Json::out_of_range::create(401, "the document nests too deep", nullptr));
        Add(nullptr);  // Close puts the list or object here
        starts.push_back(members.size());
        return true;
    }

    std::span<Member> Inner() { return std::span(members).subspan(starts.back()); }

    template <class Container>
    Container& Close() {
        auto& container = (members[starts.back() - 1].value = Container()).template get_ref<Container&>();
        container.reserve(Inner().size());
        return container;
    }

    bool DropInner() {
        members.resize(starts.back());
        starts.pop_back();
        return true;
    }

    const size_t deepest;
    const bool throws;
    std::vector<Member> members;  // of everything that is still open; each list or object is followed by its own members
    std::vector<size_t> starts;   // where the members of each open list or object begin
    std::string nextKey;
};
}

Json ParseOrderedJson(std::string_view text, size_t deepest) {
    Builder builder(deepest);
    Json::sax_parse(text, &builder);
    return builder.Take();
}

std::optional<Json> TryParseOrderedJson(std::string_view text, size_t deepest) {
    Builder builder(deepest, /*throws=*/false);
    return Json::sax_parse(text, &builder) ? std::optional(builder.Take()) : std::nullopt;
}
