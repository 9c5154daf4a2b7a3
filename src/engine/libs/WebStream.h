// A connection to a server for other protocols than HTTP; https:// encrypts it. It is moved on by whoever asks it, on the
// main thread.
#pragma once

#include "engine/base/Bytes.h"

namespace engine {

class WebStream {
public:
    enum class State { Connecting, Open, Closed };

    explicit WebStream(const std::string& url); // begins to connect; of the address only the host matters
    ~WebStream();                               // closes it
    WebStream(const WebStream&) = delete;

    State state();
    const std::string& error() const { return error_; } // empty when the other end has closed it
    size_t send(std::span<const uint8_t> bytes);        // gives how many were taken; the others have to wait
    Bytes receive();                                    // what has come since the last time

private:
    void close(const std::string& error);

    void *multi_ = nullptr, *easy_ = nullptr; // of curl
    State state_ = State::Connecting;
    std::string error_;
};

}
