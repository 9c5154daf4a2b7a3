// What a callback will bring, for a routine that waits for it:
//
//   Awaited<bool> isSaved;
//   models->save(isSaved); // an Action<bool>
//   co_yield isSaved;
//   if (*isSaved) …
//
// An Awaited<> takes the place of any Action: it only tells that it was called. Copies stand for the same one, so the call may
// still come when the routine is over. Of several calls the last counts.
#pragma once

namespace engine {

template<class T = std::monostate> class Awaited {
    static constexpr bool isCallOnly = std::same_as<T, std::monostate>;

public:
    void operator()() const requires isCallOnly { value_->emplace(); }
    void operator()(T value) const requires(!isCallOnly) { value_->emplace(std::move(value)); }

    bool hasCome() const { return value_->has_value(); }
    bool keepWaiting() const { return !hasCome(); }

    const T& operator*() const { return value_->value(); } // throws as long as nothing has come
    const T* operator->() const { return &value_->value(); }
    T valueOr(T other) const { return value_->value_or(std::move(other)); }

private:
    std::shared_ptr<std::optional<T>> value_ = std::make_shared<std::optional<T>>();
};

}
