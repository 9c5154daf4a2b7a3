/*
 * Keeps one program-wide set of texts and puts "***" in place of those found in a text.
 */
#include "engine/base/PrivateTexts.h"

#include "engine/base/Text.h"

namespace engine {

namespace {

std::mutex textsMutex;
std::set<std::string, std::greater<>> texts; // of two that begin alike the longer one first

}

void PrivateTexts::add(const std::string& text) {
    std::lock_guard lock(textsMutex);
    if (text.size() > 3) texts.insert(text);
}

std::string PrivateTexts::remove(std::string text) {
    std::lock_guard lock(textsMutex);
    // Longest first: with "abcd" and "abcdef" known, the shorter one first would leave "***ef".
    for (const std::string& secret : texts)
        if (text.find(secret) != text.npos) text = Text::replace(text, secret, "***");
    return text;
}

}
