// A box for one value: nothing, a bool, a whole number, a number, a text, or any copyable C++ type.
//
// Whole numbers and enums are kept as 64-bit integers, references as Ref<Object>. as<T>() wants exactly what is
// in the box, to<T>() converts among numbers, bool and text; both throw BadValue when they can't.
#pragma once

#include "engine/base/Ref.h"

namespace engine {

class BadValue : public Error {
public:
    using Error::Error;
};

template<class T> inline constexpr bool isRef = false;
template<class T> inline constexpr bool isRef<Ref<T>> = true;
template<class T> struct RefTarget {};
template<class T> struct RefTarget<Ref<T>> { using type = T; };
// As what a type is kept: handles of one thing are the same in the box.
template<class T> struct Boxed { using type = T; };

template<class T>
concept WholeNumber = (std::integral<T> || std::is_enum_v<T>)&&!std::same_as<T, bool>;

class Value {
public:
    Value() = default;
    Value(std::nullptr_t) {}
    Value(const char* text) : data_(std::string(text)) {}
    Value(std::string_view text) : data_(std::string(text)) {}
    template<class T>
    requires(!std::same_as<std::decay_t<T>, Value> && std::copy_constructible<std::decay_t<T>>)
        Value(T&& value)
        : data_(pack(std::forward<T>(value))) {}

    bool isNothing() const { return data_.index() == 0; }
    explicit operator bool() const { return !isNothing(); }

    template<class T> bool is() const {
        if constexpr (std::same_as<T, bool>)
            return std::holds_alternative<bool>(data_);
        else if constexpr (WholeNumber<T>)
            return std::holds_alternative<int64_t>(data_);
        else if constexpr (std::floating_point<T>)
            return std::holds_alternative<double>(data_);
        else if constexpr (std::same_as<T, std::string>)
            return std::holds_alternative<std::string>(data_);
        else if constexpr (isRef<T>)
            return other<Ref<Object>>() && (!*other<Ref<Object>>() ||
                                            other<Ref<Object>>()->template as<typename RefTarget<T>::type>());
        else
            return other<T>() != nullptr;
    }

    template<class T> T as() const {
        if (!is<T>()) refuse(typeid(T));
        if constexpr (std::same_as<T, bool>)
            return std::get<bool>(data_);
        else if constexpr (WholeNumber<T>)
            return T(std::get<int64_t>(data_));
        else if constexpr (std::floating_point<T>)
            return T(std::get<double>(data_));
        else if constexpr (std::same_as<T, std::string>)
            return std::get<std::string>(data_);
        else if constexpr (isRef<T>)
            return other<Ref<Object>>()->template as<typename RefTarget<T>::type>();
        else
            return *other<T>();
    }

    template<class T> T to() const {
        if constexpr (std::same_as<T, bool>)
            return toBool();
        else if constexpr (WholeNumber<T>)
            return T(toWhole());
        else if constexpr (std::floating_point<T>)
            return T(toNumber());
        else if constexpr (std::same_as<T, std::string>)
            return toText();
        else
            return as<T>();
    }

    // What is in the box, by reference; null when it is no T. For types other than numbers and references.
    template<class T> const T* peek() const {
        if constexpr (std::same_as<T, std::string>)
            return std::get_if<std::string>(&data_);
        else
            return other<T>();
    }

    // Equal numbers, texts and references are equal; other types only to their own copies in the same box.
    friend bool operator==(const Value& a, const Value& b);

private:
    using Data = std::variant<std::monostate, bool, int64_t, double, std::string, std::any>;

    template<class T> static Data pack(T&& value) {
        using Plain = std::decay_t<T>;
        if constexpr (std::same_as<Plain, bool>)
            return value;
        else if constexpr (WholeNumber<Plain>)
            return int64_t(value);
        else if constexpr (std::floating_point<Plain>)
            return double(value);
        else if constexpr (std::same_as<Plain, std::string>)
            return std::string(std::forward<T>(value));
        else if constexpr (isRef<Plain>)
            return std::any(value.template as<Object>());
        else
            return std::any(typename Boxed<Plain>::type(std::forward<T>(value)));
    }
    template<class T> const T* other() const {
        auto* any = std::get_if<std::any>(&data_);
        return any ? std::any_cast<T>(any) : nullptr;
    }

    bool toBool() const;
    int64_t toWhole() const;
    double toNumber() const;
    std::string toText() const;
    [[noreturn]] void refuse(const std::type_info& wanted) const;

    Data data_;
};

}
