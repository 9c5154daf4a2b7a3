#include "engine/draw/PixelRow.h"

namespace engine::row {

namespace {

using Lanes = uint16_t __attribute__((vector_size(16)));
using Four = uint32_t __attribute__((vector_size(16)));

constexpr uint32_t evenBytes = 0x00ff00ff;

struct Parts {
    Lanes even, odd; // red and blue, green and alpha
};

Four load(const uint32_t* from) {
    Four four;
    std::memcpy(&four, from, sizeof four);
    return four;
}
void store(uint32_t* to, Four four) { std::memcpy(to, &four, sizeof four); }

Parts split(Four p) { return {(Lanes)(p & evenBytes), (Lanes)(p >> 8 & evenBytes)}; }
Four join(Parts p) { return (Four)p.even | (Four)p.odd << 8; }

// The exact a * b / 255, rounded.
Lanes times(Lanes a, Lanes b) {
    Lanes n = a * b + 128;
    return (n + (n >> 8)) >> 8;
}
Parts times(Parts a, Parts b) { return {times(a.even, b.even), times(a.odd, b.odd)}; }

// A number below 65536 in both lanes of each pixel.
Lanes spread(Four n) { return (Lanes)(n | n << 16); }

// Parts that would be brighter than 255 stay at it.
Four sum(Four a, Four b) {
    using Bytes = uint8_t __attribute__((vector_size(16)));
    Bytes sum = (Bytes)a + (Bytes)b;
    return (Four)(sum | (Bytes)(sum < (Bytes)a));
}

[[gnu::always_inline]] inline Four over(Four to, Parts from) {
    Lanes rest = spread(255 - ((Four)from.odd >> 16));
    Parts under = split(to);
    return join({times(under.even, rest), times(under.odd, rest)}) + join(from);
}

// Calls `four` with places of four pixels each, but not where nothing is to be laid, and `one` with the last ones.
template<class LayFour, class LayOne> [[gnu::always_inline]] inline void walk(uint32_t* to,
                                                                              const uint32_t* from, int count,
                                                                              LayFour four, LayOne one) {
    int i = 0;
    for (; i + 4 <= count; i += 4) {
        uint64_t pairs[2];
        std::memcpy(pairs, from + i, sizeof pairs);
        constexpr uint64_t alphas = 0xff000000ff000000;
        if ((pairs[0] | pairs[1]) != 0) four(to + i, from + i, (pairs[0] & pairs[1] & alphas) == alphas);
    }
    for (; i < count; i++) to[i] = one(Four{to[i]}, Four{from[i]})[0];
}

}

void multiplyAlpha(uint32_t* to, const uint32_t* from, int count) {
    auto multiplied = [](Four pixels) {
        Four alpha = pixels >> 24;
        Parts parts = split(pixels);
        return join({times(parts.even, spread(alpha)), times(parts.odd, (Lanes)(alpha | 255 << 16))});
    };
    int i = 0;
    for (; i + 4 <= count; i += 4) store(to + i, multiplied(load(from + i)));
    for (; i < count; i++) to[i] = multiplied(Four{from[i]})[0];
}

void lay(uint32_t* to, const uint32_t* from, int count, Ink ink) {
    const Parts inks = split(Four{} + ink);
    const bool hidesAll = ink >> 24 == 255;
    auto inked = [inks](Four pixels) { return times(split(pixels), inks); };
    if (ink == whiteInk)
        walk(
            to, from, count,
            [](uint32_t* to, const uint32_t* from, bool isOpaque) {
                store(to, isOpaque ? load(from) : over(load(to), split(load(from))));
            },
            [](Four to, Four from) { return over(to, split(from)); });
    else if (ink >> 24 == 0)
        walk(
            to, from, count,
            [&](uint32_t* to, const uint32_t* from, bool) {
                store(to, sum(load(to), join(inked(load(from)))));
            },
            [&](Four to, Four from) { return sum(to, join(inked(from))); });
    else
        walk(
            to, from, count,
            [&](uint32_t* to, const uint32_t* from, bool isOpaque) {
                Parts above = inked(load(from));
                store(to, isOpaque && hidesAll ? join(above) : over(load(to), above));
            },
            [&](Four to, Four from) { return over(to, inked(from)); });
}

void add(uint32_t* to, const uint32_t* from, int count) {
    walk(
        to, from, count,
        [](uint32_t* to, const uint32_t* from, bool) { store(to, sum(load(to), load(from))); }, sum);
}

namespace {

Parts mix(Parts a, Parts b, Lanes share) { // share of b, of 256
    Lanes rest = 256 - share;
    return {(a.even * rest + b.even * share) >> 8, (a.odd * rest + b.odd * share) >> 8};
}

// The walk along a row: first the two rows around it are mixed, then neighbours in the result.
void readLevel(uint32_t* to, const Bitmap& from, Walk walk, int count) {
    int32_t u = walk.u - 0x8000, v = walk.v - 0x8000;
    int first = u >> 16, length = ((u + (count - 1) * walk.du) >> 16) + 2 - first;
    static thread_local std::vector<uint32_t> buffer;
    if (buffer.size() < size_t(length + 3)) buffer.resize(size_t(length + 3));
    uint32_t* row = buffer.data();
    const uint32_t *low = from.row(v >> 16) + first, *high = low + from.stride();
    Lanes shareV = spread(Four{} + (uint32_t(v) >> 8 & 0xff));
    int i = 0;
    for (; i + 4 <= length; i += 4)
        store(row + i, join(mix(split(load(low + i)), split(load(high + i)), shareV)));
    for (; i < length; i++) row[i] = join(mix(split(Four{low[i]}), split(Four{high[i]}), shareV))[0];

    const uint32_t* start = row - first;
    auto neighbours = [start](int32_t u) {
        uint64_t both;
        std::memcpy(&both, start + (u >> 16), sizeof both);
        return both;
    };
    using Pairs = uint64_t __attribute__((vector_size(16)));
    const Four steps = Four{0, 1, 2, 3} * uint32_t(walk.du);
    for (i = 0; i < count; i += 4) {
        i = std::min(i, count - 4); // the last four may overlap those before
        int32_t a = u + i * walk.du, b = a + walk.du, c = b + walk.du, d = c + walk.du;
        uint64_t four[] = {neighbours(a), neighbours(b), neighbours(c), neighbours(d)};
        if ((four[0] | four[1] | four[2] | four[3]) == 0) { // light and rings are mostly empty
            store(to + i, Four{});
            continue;
        }
        Four ab = (Four)Pairs{four[0], four[1]}, cd = (Four)Pairs{four[2], four[3]};
        store(to + i, join(mix(split(__builtin_shuffle(ab, cd, Four{0, 2, 4, 6})),
                               split(__builtin_shuffle(ab, cd, Four{1, 3, 5, 7})),
                               spread((steps + uint32_t(a)) >> 8 & 0xff))));
    }
}

}

void read(uint32_t* to, const Bitmap& from, Walk walk, int count) {
    if (count >= 4 && walk.dv == 0 && walk.du > 0) return readLevel(to, from, walk, count);
    if (count < 4) {
        uint32_t four[4];
        for (int i = 0; i < count; i++) {
            read(four, from, {walk.u + i * walk.du, walk.v + i * walk.dv, 0, 0}, 4);
            to[i] = four[0];
        }
        return;
    }

    auto neighbours = [](const uint32_t* left) {
        uint64_t both;
        std::memcpy(&both, left, sizeof both);
        return both;
    };
    using Pairs = uint64_t __attribute__((vector_size(16)));
    const uint32_t* start = from.row(0);
    const ptrdiff_t stride = from.stride();

    // Two points with what is above them.
    struct Two {
        uint64_t low[2], high[2];
        bool isEmpty() const { return (low[0] | low[1] | high[0] | high[1]) == 0; }
    };
    auto readTwo = [&](int32_t u, int32_t v) {
        const uint32_t* a = start + (v >> 16) * stride + (u >> 16);
        const uint32_t* b = start + ((v + walk.dv) >> 16) * stride + ((u + walk.du) >> 16);
        return Two{{neighbours(a), neighbours(b)}, {neighbours(a + stride), neighbours(b + stride)}};
    };
    // Left and right are still to be mixed by `shareU`.
    auto mixTwo = [&](const Two& two, int32_t u, int32_t v, Four& shareU) {
        uint32_t shareA = v >> 8 & 0xff, shareB = (v + walk.dv) >> 8 & 0xff;
        shareU = Four{uint32_t(u) >> 8 & 0xff, uint32_t(u + walk.du) >> 8 & 0xff};
        return join(mix(split((Four)Pairs{two.low[0], two.low[1]}),
                        split((Four)Pairs{two.high[0], two.high[1]}),
                        spread(Four{shareA, shareA, shareB, shareB})));
    };
    for (int i = 0; i < count; i += 4) {
        i = std::min(i, count - 4); // the last four may overlap those before
        // The four pixels around a point are those whose centres are around it.
        int32_t u = walk.u + i * walk.du - 0x8000, v = walk.v + i * walk.dv - 0x8000;
        int32_t nextU = u + 2 * walk.du, nextV = v + 2 * walk.dv;
        Two first = readTwo(u, v), second = readTwo(nextU, nextV);
        if (first.isEmpty() && second.isEmpty()) {
            store(to + i, Four{});
            continue;
        }
        Four shareA, shareB;
        Four a = mixTwo(first, u, v, shareA), b = mixTwo(second, nextU, nextV, shareB);
        store(to + i, join(mix(split(__builtin_shuffle(a, b, Four{0, 2, 4, 6})),
                               split(__builtin_shuffle(a, b, Four{1, 3, 5, 7})),
                               spread(__builtin_shuffle(shareA, shareB, Four{0, 1, 4, 5})))));
    }
}

void shade(uint32_t* pixels, int count, const std::array<float, 4>& first, const std::array<float, 4>& step) {
    for (int i = 0; i < count; i++) {
        uint32_t result = 0;
        for (int part = 0; part < 4; part++) {
            float ink = std::clamp(first[part] + step[part] * float(i), 0.f, 1.f);
            uint32_t value = pixels[i] >> 8 * part & 0xff;
            result |= uint32_t(float(value) * ink + 0.5f) << 8 * part;
        }
        pixels[i] = result;
    }
}

}
