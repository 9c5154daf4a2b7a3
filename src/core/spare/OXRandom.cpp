/*
 * Builds random text from 62 letters and digits.
 */
#include "core/spare/OXRandom.h"

#include <random>

namespace game {

std::string OXRandom::getRandomString(int length) {
    constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    std::random_device device;
    // Both bounds are included, hence the last index, 61. A length of zero or less gives an empty
    // text.
    std::uniform_int_distribution<size_t> place(0, alphabet.size() - 1);
    std::string text;
    for (int i = 0; i < length; i++) text += alphabet[place(device)];
    return text;
}

}
