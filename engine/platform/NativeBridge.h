#pragma once

#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "engine/platform/PlatformService.h"

// The way to the classes on the phone's own side of the package, all by name. Calls are made on the main thread and return at once.
// Without such a side every answer is empty.
//     const bool isReady = NativeBridge::As<bool>(NativeBridge::Current().CallStatic("ru.example.Wrapper", "isInitialized"));
class NativeBridge : public PlatformService<NativeBridge> {
public:
    class Proxy;
    struct Object {
        std::shared_ptr<void> handle;  // only the bridge knows what it is
    };
    using Value = std::variant<std::monostate, bool, int, std::string, std::vector<std::string>, Object, std::shared_ptr<Proxy>>;
    using Values = std::vector<Value>;

    // The game's side of an interface over there. It lives as long as that side holds it, and is called ON ANY THREAD.
    class Proxy {
    public:
        explicit Proxy(std::string interfaceName) : interfaceName(std::move(interfaceName)) {}
        virtual ~Proxy() = default;
        virtual void Invoke(const std::string& method, const Values& arguments) = 0;

        const std::string interfaceName;
    };

    virtual bool IsAvailable() const { return false; }
    virtual Value CallStatic(const std::string& className, const std::string& method, const Values& arguments = {}) { return {}; }
    virtual Object New(const std::string& className, const Values& arguments = {}) { return {}; }
    virtual Value Call(const Object& object, const std::string& method, const Values& arguments = {}) { return {}; }
    virtual Value Field(const Object& object, const std::string& name) { return {}; }

    // What is missing or of another type reads as empty.
    template <class T>
    static T As(const Value& value) {
        const T* held = std::get_if<T>(&value);
        return held ? *held : T{};
    }
    template <class T>
    static T At(const Values& values, size_t index) {
        return index < values.size() ? As<T>(values[index]) : T{};
    }
};
