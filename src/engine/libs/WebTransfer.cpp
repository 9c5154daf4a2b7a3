/*
 * Gathers the answer to one web request: begin() starts it, add() takes its headers and take() the
 * pieces of its body.
 */
#include "engine/libs/WebTransfer.h"

#include "engine/base/Guard.h"

namespace engine {

void WebTransfer::begin(int newStatus, std::string newReason) {
    status = newStatus;
    reason = std::move(newReason);
    // Headers of the answer before a redirect mustn't mix with the new ones.
    received.clear();
}

void WebTransfer::add(std::string name, std::string value) {
    auto [header, isNew] = received.emplace(name, value);
    // A repeated header is joined to the first: "a", then "b" gives "a, b".
    if (!isNew) header->second += ", " + value;
}

bool WebTransfer::take(std::span<const uint8_t> chunk) {
    if (!reader) {
        // With a limit of 1000 and 900 bytes held, a chunk of 100 still fits and one of 101
        // doesn't.
        isTooLong = !isFile && bytes.size() + chunk.size() > mostBytes;
        if (isTooLong) {
            Bytes().swap(bytes);
            return false;
        }
        bytes.insert(bytes.end(), chunk.begin(), chunk.end());
        return true;
    }
    bool goesOn = false;
    guarded([&] { goesOn = reader(chunk); });
    return goesOn;
}

}
