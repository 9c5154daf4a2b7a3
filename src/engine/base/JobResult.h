// What a job gave: a value, or the exception that left it.
#pragma once

namespace engine {

template<class T> class JobResult {
public:
    // Null when there is a value.
    const std::exception* error() const {
        if (!error_) return nullptr;
        try {
            std::rethrow_exception(error_);
        } catch (const std::exception& e) {
            return &e; // lives as long as error_
        }
    }

    // Throws the error if there is one.
    const T& value() const {
        if (error_) std::rethrow_exception(error_);
        return *value_;
    }
    const T& operator*() const { return value(); }
    const T* operator->() const { return &value(); }

private:
    friend class Workers;

    std::optional<T> value_;
    std::exception_ptr error_;
};

}
