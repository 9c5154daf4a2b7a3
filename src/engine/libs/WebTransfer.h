// The state that the handles of one web request share. For Web and WebRequest alone.
#pragma once

#include "engine/libs/WebRequest.h"

namespace engine {

struct WebQuestion {
    std::string method, url, contentType;
    std::vector<std::pair<std::string, std::string>> headers, fields;
    Bytes body;
    WebRequest::ChunkReader reader;
    int mostBytesAtOnce = 16 * 1024;
    size_t mostBytes = 1 << 20;
    bool isFile = false;
    bool isForNetwork = false; // though a test answers
};

struct WebTransfer : WebQuestion {
    // What came.
    int status = 0;
    std::string reason; // beside the status
    OrderedMap<std::string, std::string> received;
    Bytes bytes;
    int64_t up = 0, down = 0, total = 0;
    std::string error; // of the connection

    size_t takenInFrame = 0; // by the reader
    bool isPaused = false, isHeld = false;
    bool isSent = false, wasAsked = false, isTooLong = false;
    std::atomic<bool> isAborted = false, isDone = false;

    void begin(int newStatus, std::string newReason); // an answer, perhaps after a redirect
    void add(std::string name, std::string value);
    bool take(std::span<const uint8_t> chunk); // false: the reader wants no more, or it's too long

    // In Web.cpp.
    static void send(const std::shared_ptr<WebTransfer>& transfer);
    static bool moveOn(WebTransfer& transfer); // and tells whether it is done
};

}
