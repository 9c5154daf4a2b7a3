// Why there is no answer.
#pragma once

namespace game::editor {

class IServerError {
public:
    virtual ~IServerError() = default;
    virtual const std::string& msg() const = 0;
};

class BaseServerError : public IServerError {
public:
    explicit BaseServerError(std::string message) : message_(std::move(message)) {}
    // The reference is good only while the error lives; copy the text to keep it longer.
    const std::string& msg() const override { return message_; }

private:
    std::string message_;
};

}
