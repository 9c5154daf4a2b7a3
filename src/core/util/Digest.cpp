/*
 * Computes MD5 and SHA-1 over a whole text in memory. Both share forEachBlock, which pads the text
 * and cuts it into blocks of 16 words, and toBytes, which turns the final words into bytes. They
 * differ in byte order, little endian for MD5 and big endian for SHA-1, and in how a block is
 * mixed into the running sum.
 */
#include "core/util/Digest.h"

#include "engine/base/Text.h"

namespace game {

namespace {

// Calls back with each block of 16 words: the text, a single bit, zeros, and the text's length in bits.
template<std::endian order, class Mix> void forEachBlock(std::string_view text, Mix mix) {
    constexpr size_t size = 64;
    // How far a byte of a word is shifted: the first byte goes lowest in little endian, highest in
    // big endian.
    auto place = [](size_t byte) { return (order == std::endian::little ? byte : 3 - byte) * 8; };
    std::string bytes(text);
    // The bit is added even to a text that fills its blocks. "abc" gets 0x80, 52 zeros and 8
    // length bytes, 64 in all; a text of 56 bytes has no room left for the length and takes a
    // second block.
    bytes += char(0x80);
    while (bytes.size() % size != size - 8) bytes += char(0);
    for (size_t i = 0; i < 8; i++)
        bytes += char(uint64_t(text.size()) * 8 >> (order == std::endian::little ? i : 7 - i) * 8);
    for (size_t start = 0; start < bytes.size(); start += size) {
        std::array<uint32_t, 16> block{};
        // The cast to uint8_t keeps a char above 0x7F from spreading its sign over the whole word.
        for (size_t i = 0; i < size; i++) block[i / 4] |= uint32_t(uint8_t(bytes[start + i])) << place(i % 4);
        mix(block);
    }
}

template<std::endian order, size_t size> Bytes toBytes(const std::array<uint32_t, size>& words) {
    Bytes bytes;
    for (uint32_t word : words)
        for (int i = 0; i < 4; i++)
            bytes.push_back(uint8_t(word >> (order == std::endian::little ? i : 3 - i) * 8));
    return bytes;
}

}

Bytes Digest::md5(std::string_view text) {
    static const auto keys = [] {
        std::array<uint32_t, 64> keys;
        // The constants of MD5 are the sines of 1 to 64 radians, without sign, scaled to 32 bits.
        for (size_t i = 0; i < keys.size(); i++)
            keys[i] = uint32_t(std::abs(std::sin(double(i + 1))) * 0x1p32);
        return keys;
    }();
    constexpr int turns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
    std::array<uint32_t, 4> sum{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
    forEachBlock<std::endian::little>(text, [&](const std::array<uint32_t, 16>& block) {
        // Copies, so that sum keeps its old values until they are added below.
        auto [a, b, c, d] = sum;
        for (uint32_t i = 0; i < 64; i++) {
            // One entry per round of 16 steps; the round picks its mixing function, its word order
            // and its turns.
            uint32_t mixed[] = {(b & c) | (~b & d), (d & b) | (~d & c), b ^ c ^ d, c ^ (b | ~d)};
            uint32_t places[] = {i, 5 * i + 1, 3 * i + 5, 7 * i};
            uint32_t round = i / 16;
            uint32_t next =
                b + std::rotl(a + mixed[round] + keys[i] + block[places[round] % 16], turns[round][i % 4]);
            // The order matters: each variable takes its neighbour's old value before that is
            // overwritten.
            a = d, d = c, c = b, b = next;
        }
        sum = {sum[0] + a, sum[1] + b, sum[2] + c, sum[3] + d};
    });
    return toBytes<std::endian::little>(sum);
}

Bytes Digest::sha1(std::string_view text) {
    constexpr uint32_t keys[] = {0x5a827999, 0x6ed9eba1, 0x8f1bbcdc, 0xca62c1d6};
    std::array<uint32_t, 5> sum{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476, 0xc3d2e1f0};
    forEachBlock<std::endian::big>(text, [&](const std::array<uint32_t, 16>& block) {
        std::array<uint32_t, 80> words;
        std::ranges::copy(block, words.begin());
        // Stretches the 16 words of the block to the 80 that the steps use.
        for (size_t i = 16; i < words.size(); i++)
            words[i] = std::rotl(words[i - 3] ^ words[i - 8] ^ words[i - 14] ^ words[i - 16], 1);
        auto [a, b, c, d, e] = sum;
        for (size_t i = 0; i < words.size(); i++) {
            uint32_t mixed[] = {(b & c) | (~b & d), b ^ c ^ d, (b & c) | (b & d) | (c & d), b ^ c ^ d};
            uint32_t next = std::rotl(a, 5) + mixed[i / 20] + e + keys[i / 20] + words[i];
            e = d, d = c, c = std::rotl(b, 30), b = a, a = next;
        }
        sum = {sum[0] + a, sum[1] + b, sum[2] + c, sum[3] + d, sum[4] + e};
    });
    return toBytes<std::endian::big>(sum);
}

std::string Digest::toHex(const Bytes& digest) {
    std::string text;
    // Two digits for each byte, so that 10 gives "0a" and the length stays fixed.
    for (uint8_t byte : digest) text += Text::toText(int(byte), "x2");
    return text;
}

}
