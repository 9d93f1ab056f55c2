#pragma once

#include <any>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <type_traits>
#include <typeindex>
#include <variant>
#include <vector>

#include "engine/math/Quat.h"
#include "engine/math/Vec.h"
#include "engine/net/Bytes.h"

// Thrown when a value is read as a type that it doesn't have.
struct WrongType : std::runtime_error {
    using runtime_error::runtime_error;
};

// Anything that travels between players: none, bool, byte, int16, int32, float, double, text, Vec3, Quat, an array or a table of values,
// and types that the game registers (one object, or a std::vector of them). The receiver gets exactly the type that was sent.
//     NetValue v = 5;  v.As<int>();  v.As<float>() throws
// C++ takes {Array{...}} for the inner array itself. Write {NetValue(Array{...})} for an array that holds just another array.
// Objects of other types can be held as well, but not sent.
class NetValue {
public:
    using Array = std::vector<NetValue>;
    using Table = std::map<std::string, NetValue, std::less<>>;

    NetValue();
    NetValue(const NetValue&);  // defaulted in the source file, so that not every includer compiles them
    NetValue(NetValue&&) noexcept;
    NetValue& operator=(const NetValue&);
    NetValue& operator=(NetValue&&) noexcept;
    ~NetValue();
    NetValue(const char* text) : held(std::string(text)) {}
    NetValue(std::string_view text) : held(std::string(text)) {}
    template <class T>
        requires(!std::is_same_v<std::remove_cvref_t<T>, NetValue> && !std::is_array_v<std::remove_cvref_t<T>>)
    NetValue(T&& v) {
        using Plain = std::remove_cvref_t<T>;
        static_assert(isBasic<Plain> || std::is_class_v<Plain>, "cast it to bool, uint8_t, int16_t, int, float or double first");
        if constexpr (isBasic<Plain>)
            held.template emplace<Plain>(std::forward<T>(v));
        else
            held.template emplace<std::any>(std::in_place_type<Plain>, std::forward<T>(v));
    }

    bool IsNone() const { return held.index() == 0; }

    // The value if it has this type, otherwise a null pointer.
    template <class T>
    const T* Get() const {
        if constexpr (isBasic<T>)
            return std::get_if<T>(&held);
        else if (auto* object = std::get_if<std::any>(&held))
            return std::any_cast<T>(object);
        else
            return nullptr;
    }
    template <class T>
    bool Is() const {
        return Get<T>() != nullptr;
    }
    template <class T>
    const T& As() const {
        if (const T* v = Get<T>()) return *v;
        ThrowWrongType(typeid(T));
    }

    // Lets a type of the game's own travel, under a code. The reader may throw BadBytes, or return nothing.
    template <class T>
    static void Register(uint8_t code, std::function<Bytes(const T&)> write, std::function<std::optional<T>(ByteView)> read);

    Bytes ToBytes() const;
    static NetValue FromBytes(ByteView bytes);  // throws BadBytes; the bytes must hold this value and nothing else
    void Write(ByteWriter& to) const;           // throws std::logic_error for an object of an unregistered type
    static NetValue Read(ByteReader& from);
    static ByteView Skip(ByteReader& from);  // checks one value without building it, and returns its bytes

    static Table ReadTable(ByteReader& from);

    // For code that stores and relays values without knowing the game's types: the values stay encoded.
    using RawTable = std::map<std::string, Bytes, std::less<>>;
    static RawTable ReadRawTable(ByteReader& from);
    static void WriteRawTable(ByteWriter& to, const RawTable& table);

    std::string ToString() const;  // for logs

private:
    using Held =
        std::variant<std::monostate, bool, uint8_t, int16_t, int32_t, float, double, std::string, Vec3, Quat, Array, Table, std::any>;
    template <class T, class List>
    struct IsIn;
    template <class T, class... Types>
    struct IsIn<T, std::variant<std::monostate, Types...>> : std::bool_constant<(std::is_same_v<T, Types> || ...)> {};
    template <class T>
    static constexpr bool isBasic = !std::is_same_v<T, std::any> && IsIn<T, Held>::value;

    // Encodes and decodes objects of one registered type, and vectors of them.
    struct Custom {
        uint8_t code;
        std::type_index type, listType;
        std::function<Bytes(const std::any&)> write;
        std::function<std::vector<Bytes>(const std::any&)> writeList;
        std::function<NetValue(ByteView)> read;
        std::function<NetValue(const std::vector<ByteView>&)> readList;
    };
    static std::vector<Custom>& CustomTypes();
    static void Register(Custom type);
    static const Custom& CustomOf(std::type_index type);
    static const Custom& CustomOf(uint8_t code);
    static NetValue Read(ByteReader& from, int depth);
    static void Skip(ByteReader& from, int depth);
    void Write(ByteWriter& to, int depth) const;
    [[noreturn]] void ThrowWrongType(const std::type_info& wanted) const;

    Held held;
};

template <class T>
void NetValue::Register(uint8_t code, std::function<Bytes(const T&)> write, std::function<std::optional<T>(ByteView)> read) {
    Custom type{code, typeid(T), typeid(std::vector<T>)};
    type.write = [write](const std::any& v) { return write(*std::any_cast<T>(&v)); };
    type.writeList = [write](const std::any& v) {
        std::vector<Bytes> all;
        for (const T& one : *std::any_cast<std::vector<T>>(&v)) all.push_back(write(one));
        return all;
    };
    type.read = [read](ByteView bytes) {
        auto v = read(bytes);
        return v ? NetValue(std::move(*v)) : NetValue();
    };
    type.readList = [read](const std::vector<ByteView>& all) {
        std::vector<T> list;
        for (ByteView bytes : all)
            if (auto v = read(bytes)) list.push_back(std::move(*v));
        return NetValue(std::move(list));
    };
    Register(std::move(type));
}
