#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/objects/Tracked.h"

void LogHandlerFailure(Life* owner) noexcept;  // call it inside a catch block

// Something to call later: a method of an object, a function, or a lambda with an owner. It does nothing once its owner is gone.
// Handlers for the same method of the same object are equal, so a new one can remove an old one:
//     button->OnClick += {this, &Page::Buy};  button->OnClick -= {this, &Page::Buy};
// A method without arguments fits every handler.
template <class... A>
class Handler {
public:
    Handler() = default;
    Handler(std::nullptr_t) {}

    template <class T, class Owner, class R, class... B>
        requires(std::is_base_of_v<Owner, T> && (sizeof...(B) == 0 || std::is_invocable_v<R (Owner::*)(B...), T&, A...>))
    Handler(T* object, R (Owner::*method)(B...)) : owner(object), call(&CallMethod<Owner, R (Owner::*)(B...), B...>) {
        static_assert(sizeof method <= sizeof bytes);
        std::memcpy(bytes.data(), &method, sizeof method);
        target = static_cast<Owner*>(object);
    }
    template <class T, class Owner, class R, class... B>
    Handler(const Ref<T>& object, R (Owner::*method)(B...)) : Handler(&*object, method) {}

    template <class R, class... B>
        requires(sizeof...(B) == 0 || std::is_invocable_v<R (*)(B...), A...>)
    Handler(R (*function)(B...)) : call(&CallFunction<R (*)(B...), B...>) {
        std::memcpy(bytes.data(), &function, sizeof function);
    }

    // A handler made from a lambda equals only its own copies.
    template <class F>
        requires(!std::is_member_function_pointer_v<F>)
    Handler(const Tracked* lambdaOwner, F lambda)
        : owner(const_cast<Tracked*>(lambdaOwner)), call(&CallLambda), lambda(std::make_shared<std::function<void(A...)>>()) {
        target = this->lambda.get();
        if constexpr (std::is_invocable_v<F, A...>)
            *this->lambda = std::move(lambda);
        else
            *this->lambda = [lambda = std::move(lambda)](A...) mutable { lambda(); };
    }

    explicit operator bool() const { return call && (owner || !target); }  // a function has no owner that could be gone
    void operator()(A... arguments) const {
        if (*this) call(*this, arguments...);
    }
    bool operator==(const Handler& other) const { return call == other.call && target == other.target && bytes == other.bytes; }

    Life* OwnerLife() const { return owner ? owner->life : nullptr; }

protected:
    // For handlers that call `function` with other arguments: `lambda` makes the call. Such handlers are equal if they have the same
    // `function` and `target`. `target` is null for a function that isn't a method.
    template <class Function, class F>
    Handler(const Tracked* owner, void* target, Function function, F lambda) : Handler(owner, std::move(lambda)) {
        this->target = target;
        std::memcpy(bytes.data(), &function, sizeof function);
    }

private:
    template <class Owner, class Method, class... B>
    static void CallMethod(const Handler& self, A... arguments) {
        Method method;
        std::memcpy(&method, self.bytes.data(), sizeof method);
        auto* object = static_cast<Owner*>(self.target);
        if constexpr (sizeof...(B) == 0)
            (object->*method)();
        else
            (object->*method)(arguments...);
    }
    template <class Function, class... B>
    static void CallFunction(const Handler& self, A... arguments) {
        Function function;
        std::memcpy(&function, self.bytes.data(), sizeof function);
        if constexpr (sizeof...(B) == 0)
            function();
        else
            function(arguments...);
    }
    static void CallLambda(const Handler& self, A... arguments) { (*self.lambda)(arguments...); }

    Ref<Tracked> owner;
    void* target = nullptr;             // the method's object, or the lambda; null for a function
    std::array<std::byte, 16> bytes{};  // the method or function pointer, to call and to compare
    void (*call)(const Handler&, A...) = nullptr;
    std::shared_ptr<std::function<void(A...)>> lambda;
};

// Calls its handlers in the order in which they were added. Handlers may add, remove and destroy anything while they run: a removed handler
// isn't called any more, a new one only from the next time on. Exceptions are logged.
template <class... A>
class Event {
public:
    Event() = default;
    Event(const Event&) {}  // a copy starts without listeners
    Event& operator=(const Event&) { return *this; }

    Event& operator+=(Handler<A...> handler) {
        if (handler) handlers.push_back(std::move(handler));
        return *this;
    }
    Event& operator-=(const Handler<A...>& handler) {
        for (size_t i = handlers.size(); i-- > 0;) {
            if (!(handlers[i] == handler)) continue;
            if (calling)
                handlers[i] = nullptr;
            else
                handlers.erase(handlers.begin() + i);
            break;
        }
        return *this;
    }
    void Clear() {
        if (calling)
            for (auto& handler : handlers) handler = nullptr;
        else
            handlers.clear();
    }

    void operator()(A... arguments) {
        ++calling;
        for (size_t i = 0, count = handlers.size(); i < count; ++i) {
            const Handler<A...> handler = handlers[i];  // a copy, because the vector may grow and move
            try {
                handler(arguments...);
            } catch (...) {
                LogHandlerFailure(handler.OwnerLife());
            }
        }
        if (--calling == 0) std::erase_if(handlers, [](auto& handler) { return !handler; });
    }

    explicit operator bool() const {  // whether anybody listens
        for (auto& handler : handlers)
            if (handler) return true;
        return false;
    }

private:
    std::vector<Handler<A...>> handlers;
    int calling = 0;
};
