/*
 * Computes SHA-256 over data that may come in pieces. update gathers bytes into chunks and hands
 * each full one to mix, which works it into the state; leftover bytes wait in rest_ for the next
 * call. text pads and finishes a copy, so the sum itself can go on afterwards.
 */
#include "core/util/Sha256.h"

namespace game {

namespace {

constexpr std::array<uint32_t, 64> keys = {
    0x428a2f98, 0x71374491, 0xb5c0fbcf, 0xe9b5dba5, 0x3956c25b, 0x59f111f1, 0x923f82a4, 0xab1c5ed5,
    0xd807aa98, 0x12835b01, 0x243185be, 0x550c7dc3, 0x72be5d74, 0x80deb1fe, 0x9bdc06a7, 0xc19bf174,
    0xe49b69c1, 0xefbe4786, 0x0fc19dc6, 0x240ca1cc, 0x2de92c6f, 0x4a7484aa, 0x5cb0a9dc, 0x76f988da,
    0x983e5152, 0xa831c66d, 0xb00327c8, 0xbf597fc7, 0xc6e00bf3, 0xd5a79147, 0x06ca6351, 0x14292967,
    0x27b70a85, 0x2e1b2138, 0x4d2c6dfc, 0x53380d13, 0x650a7354, 0x766a0abb, 0x81c2c92e, 0x92722c85,
    0xa2bfe8a1, 0xa81a664b, 0xc24b8b70, 0xc76c51a3, 0xd192e819, 0xd6990624, 0xf40e3585, 0x106aa070,
    0x19a4c116, 0x1e376c08, 0x2748774c, 0x34b0bcb5, 0x391c0cb3, 0x4ed8aa4a, 0x5b9cca4f, 0x682e6ff3,
    0x748f82ee, 0x78a5636f, 0x84c87814, 0x8cc70208, 0x90befffa, 0xa4506ceb, 0xbef9a3f7, 0xc67178f2};

}

std::string Sha256::of(std::string_view text) {
    Sha256 sum;
    sum.update({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    return sum.text();
}

void Sha256::update(std::span<const uint8_t> block) {
    while (!block.empty()) {
        // The length also tells how much of rest_ is in use, so the two must change together.
        size_t filled = length_ % chunkSize;
        size_t count = std::min(block.size(), chunkSize - filled);
        length_ += count;
        // Possible only when nothing waits in rest_: the chunk is mixed straight from the input,
        // without a copy.
        if (count == chunkSize) {
            mix(block.data());
        } else {
            std::copy_n(block.data(), count, rest_.data() + filled);
            if (filled + count == chunkSize) mix(rest_.data());
        }
        block = block.subspan(count);
    }
}

void Sha256::mix(const uint8_t* chunk) {
    std::array<uint32_t, 64> w;
    for (size_t i = 0; i < 16; ++i)
        w[i] =
            uint32_t(chunk[i * 4] << 24 | chunk[i * 4 + 1] << 16 | chunk[i * 4 + 2] << 8 | chunk[i * 4 + 3]);
    // Stretches the 16 words of the chunk to 64, each made from four earlier ones. The plain
    // shifts bind tighter than the exclusive or.
    for (size_t i = 16; i < w.size(); ++i) {
        uint32_t a = w[i - 15], b = w[i - 2];
        w[i] = w[i - 16] + (std::rotr(a, 7) ^ std::rotr(a, 18) ^ a >> 3) + w[i - 7] +
               (std::rotr(b, 17) ^ std::rotr(b, 19) ^ b >> 10);
    }
    // Copies; the state keeps its old values, to which the results are added at the end.
    auto [a, b, c, d, e, f, g, h] = state_;
    for (size_t i = 0; i < w.size(); ++i) {
        uint32_t first = h + (std::rotr(e, 6) ^ std::rotr(e, 11) ^ std::rotr(e, 25)) + ((e & f) ^ (~e & g)) +
                         keys[i] + w[i];
        uint32_t second =
            (std::rotr(a, 2) ^ std::rotr(a, 13) ^ std::rotr(a, 22)) + ((a & b) ^ (a & c) ^ (b & c));
        // Runs from the last variable to the first, so that each takes its neighbour's old value.
        h = g, g = f, f = e, e = d + first, d = c, c = b, b = a, a = first + second;
    }
    std::array added{a, b, c, d, e, f, g, h};
    for (size_t i = 0; i < state_.size(); ++i) state_[i] += added[i];
}

std::string Sha256::text() const {
    Sha256 sum = *this;
    std::vector<uint8_t> end{0x80};
    while ((length_ + end.size()) % chunkSize != chunkSize - 8) end.push_back(0);
    // The length in bits, highest byte first. It is taken from this object, so the padding isn't
    // counted.
    for (int shift = 56; shift >= 0; shift -= 8) end.push_back(uint8_t(length_ * 8 >> shift));
    sum.update(end);
    std::string text;
    for (uint32_t part : sum.state_) {
        // Eight digits and the closing null; leading zeros are kept, so the text has 64 digits.
        char digits[9];
        std::snprintf(digits, sizeof digits, "%08x", part);
        text += digits;
    }
    return text;
}

}
