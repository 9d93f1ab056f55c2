#pragma once

#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "engine/platform/PlatformService.h"

// Gives access to the native classes of a phone's package, by name. Calls are made on the main thread and return at once. Without native
// classes, every answer is empty.
//     const bool isReady = NativeBridge::As<bool>(NativeBridge::Current().CallStatic("ru.example.Wrapper", "isInitialized"));
class NativeBridge : public PlatformService<NativeBridge> {
public:
    class Proxy;
    struct Object {
        std::shared_ptr<void> handle;  // only the bridge knows what it is
    };
    using Value = std::variant<std::monostate, bool, int, std::string, std::vector<std::string>, Object, std::shared_ptr<Proxy>>;
    using Values = std::vector<Value>;

    // The game's implementation of a native interface. It lives as long as the native side holds it, and is called ON ANY THREAD.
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

    // Values that are missing or have another type read as empty.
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
