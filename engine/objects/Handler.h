#pragma once

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "engine/objects/Tracked.h"

void LogHandlerFailure(Life* owner) noexcept;  // inside a catch block

// Something to call later: a method of an object, a function, or a lambda with an owner. It is silent once its owner
// is gone. Two handlers are equal when they name the same method of the same object, so a fresh one takes the old away:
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

    // A lambda: it equals only copies of itself.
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

    explicit operator bool() const { return call && (owner || !target); }
    void operator()(A... arguments) const {
        if (*this) call(*this, arguments...);
    }
    bool operator==(const Handler& other) const { return call == other.call && target == other.target && bytes == other.bytes; }

    Life* OwnerLife() const { return owner ? owner->life : nullptr; }

protected:
    // For handlers that give a method or function something else than the arguments: `lambda` does it. They equal others for the same
    // method of the same `target`; a function has none.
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
    void* target = nullptr;             // the method's object, or the lambda; a function has none
    std::array<std::byte, 16> bytes{};  // the method or function pointer, comparable
    void (*call)(const Handler&, A...) = nullptr;
    std::shared_ptr<std::function<void(A...)>> lambda;
};

// Handlers called in the order in which they came. They may add, remove and destroy anything while they run: what was
// removed isn't called any more, what was added is called from the next time on. One that throws is logged.
template <class... A>
class Event {
public:
    Event() = default;
    Event(const Event&) {}  // a copied thing has its own listeners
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
            const Handler<A...> handler = handlers[i];  // a copy: the list may grow and move
            try {
                handler(arguments...);
            } catch (...) {
                LogHandlerFailure(handler.OwnerLife());
            }
        }
        if (--calling == 0) std::erase_if(handlers, [](auto& handler) { return !handler; });
    }

    explicit operator bool() const {  // somebody listens
        for (auto& handler : handlers)
            if (handler) return true;
        return false;
    }

private:
    std::vector<Handler<A...>> handlers;
    int calling = 0;
};
