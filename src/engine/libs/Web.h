// Makes requests to web servers. Transfers are moved on by the frames of the engine, on the main thread.
#pragma once

#include "engine/libs/WebAnswer.h"
#include "engine/libs/WebRequest.h"

namespace engine {

class Web {
public:
    static WebRequest get(std::string url);
    static WebRequest put(std::string url, Bytes bytes, std::string contentType);
    static WebRequest request(std::string method, std::string url);
    // Reads a local file the same way: status 200, or 404 when there is none.
    static WebRequest file(std::string path);

    // A text as part of an address or a form: all but letters, digits and "-._~" as a percent sign and its code.
    static std::string escape(std::string_view text);

    // For tests: answers in place of the network, in the next frame. Without a function the network is back.
    static void answer(std::function<WebAnswer(const WebRequest&)> function, bool isAskedAtOnce = false);

    // For the engine.
    static void setOnline(bool online); // offline, every request ends in the next frame as a connection error
    static bool isOnline();
    static void poll(); // once a frame
    // For who lets time pass faster than it does: until an answer has come, but no longer than that. Not at all when none is
    // awaited.
    static void wait(double seconds);
    static void stop(double patience); // gives requests under way some seconds to end, then aborts them
};

}
