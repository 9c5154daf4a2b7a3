// The loops of PixelRow.cpp, which includes them once for each size of the processor's vectors: VECTOR_BYTES. So there is no
// guard against that. A vector holds several pixels, and two colour parts of each in 16 bits.
//
// Lambdas and templates would be made for the usual processor, so there are none with vectors.

constexpr int pixelsAtOnce = VECTOR_BYTES / 4;

using Lanes = uint16_t __attribute__((vector_size(VECTOR_BYTES)));
using Pixels = uint32_t __attribute__((vector_size(VECTOR_BYTES)));

struct Parts {
    Lanes even, odd; // red and blue, green and alpha
};

inline Pixels load(const uint32_t* from) {
    Pixels pixels;
    std::memcpy(&pixels, from, sizeof pixels);
    return pixels;
}
inline void store(uint32_t* to, Pixels pixels) { std::memcpy(to, &pixels, sizeof pixels); }

using Pairs = long long __attribute__((vector_size(VECTOR_BYTES))); // of pixels
constexpr long long alphas = 0xff000000ff000000;
#if VECTOR_BYTES == 32
inline bool isEmpty(Pixels p) { return __builtin_ia32_ptestz256((Pairs)p, (Pairs)p); }
inline bool isOpaque(Pixels p) { return __builtin_ia32_ptestc256((Pairs)p, Pairs{} + alphas); }
#else
inline bool isEmpty(Pixels p) { return (((Pairs)p)[0] | ((Pairs)p)[1]) == 0; }
inline bool isOpaque(Pixels p) { return (((Pairs)p)[0] & ((Pairs)p)[1] & alphas) == alphas; }
#endif

inline Parts split(Pixels p) {
    constexpr uint32_t evenBytes = 0x00ff00ff;
    return {(Lanes)(p & evenBytes), (Lanes)(p >> 8 & evenBytes)};
}
inline Pixels join(Parts p) { return (Pixels)p.even | (Pixels)p.odd << 8; }

// The exact a * b / 255, rounded.
inline Lanes times(Lanes a, Lanes b) {
    Lanes n = a * b + 128;
#if VECTOR_BYTES == 32
    using Signed = int16_t __attribute__((vector_size(VECTOR_BYTES)));
    return (Lanes)__builtin_ia32_pmulhuw256((Signed)n, (Signed)(Lanes{} + 257)); // n * 257 >> 16
#else
    return (n + (n >> 8)) >> 8;
#endif
}
inline Parts times(Parts a, Parts b) { return {times(a.even, b.even), times(a.odd, b.odd)}; }

// A number below 65536 in both lanes of each pixel.
inline Lanes spread(Pixels n) { return (Lanes)(n | n << 16); }

// Parts that would be brighter than 255 stay at it.
inline Pixels sum(Pixels a, Pixels b) {
    using Bytes = uint8_t __attribute__((vector_size(VECTOR_BYTES)));
    Bytes sum = (Bytes)a + (Bytes)b;
    return (Pixels)(sum | (Bytes)(sum < (Bytes)a));
}

inline Pixels over(Pixels to, Parts from) {
    Lanes rest = spread(255 - ((Pixels)from.odd >> 16));
    Parts under = split(to);
    return join({times(under.even, rest), times(under.odd, rest)}) + join(from);
}

// `inks`: null for white. `adds`: only light comes. `hides`: where `from` is opaque, nothing of `to` is left.
inline Pixels laid(Pixels to, Pixels from, const Parts* inks, bool adds, bool hides) {
    Parts above = inks ? times(split(from), *inks) : split(from);
    if (adds) return sum(to, join(above));
    return hides ? join(above) : over(to, above);
}

// Nothing is done where nothing is to be laid.
[[gnu::always_inline]] inline void layAll(uint32_t* to, const uint32_t* from, int count, const Parts* inks,
                                          bool adds, bool hides) {
    int i = 0;
    for (; i + pixelsAtOnce <= count; i += pixelsAtOnce) {
        Pixels above = load(from + i);
        if (isEmpty(above)) continue;
        store(to + i, hides && isOpaque(above) ? laid(Pixels{}, above, inks, false, true)
                                               : laid(load(to + i), above, inks, adds, false));
    }
    for (; i < count; i++) to[i] = laid(Pixels{to[i]}, Pixels{from[i]}, inks, adds, false)[0];
}

void lay(uint32_t* to, const uint32_t* from, int count, Ink ink) {
    const Parts inks = split(Pixels{} + ink);
    if (ink == whiteInk)
        layAll(to, from, count, nullptr, false, true);
    else if (ink == whiteLight) // adds to the alpha, too, of which the screen has all
        layAll(to, from, count, nullptr, true, false);
    else if (ink >> 24 == 0)
        layAll(to, from, count, &inks, true, false);
    else
        layAll(to, from, count, &inks, false, ink >> 24 == 255);
}

inline Pixels multiplied(Pixels pixels) {
    Pixels alpha = pixels >> 24;
    Parts parts = split(pixels);
    return join({times(parts.even, spread(alpha)), times(parts.odd, (Lanes)(alpha | 255 << 16))});
}

void multiplyAlpha(uint32_t* to, const uint32_t* from, int count) {
    int i = 0;
    for (; i + pixelsAtOnce <= count; i += pixelsAtOnce) store(to + i, multiplied(load(from + i)));
    for (; i < count; i++) to[i] = multiplied(Pixels{from[i]})[0];
}

inline Parts mix(Parts a, Parts b, Lanes share) { // share of b, of 256
    Lanes rest = 256 - share;
    return {(a.even * rest + b.even * share) >> 8, (a.odd * rest + b.odd * share) >> 8};
}

// Two rows mixed into one.
void mixRows(uint32_t* to, const uint32_t* low, const uint32_t* high, int count, uint32_t shareOfHigh) {
    Lanes share = spread(Pixels{} + shareOfHigh);
    int i = 0;
    for (; i + pixelsAtOnce <= count; i += pixelsAtOnce)
        store(to + i, join(mix(split(load(low + i)), split(load(high + i)), share)));
    for (; i < count; i++) to[i] = join(mix(split(Pixels{low[i]}), split(Pixels{high[i]}), share))[0];
}

constexpr int32_t longestStep = 0x20000; // with which wide vectors find their pixels

// Reads pixels of a row, each mixed from two neighbours; there must be as many as go at once. `u` and `du` as those of a Walk.
void readRow(uint32_t* to, const uint32_t* row, int32_t u, int32_t du, int count) {
    Pixels steps;
    for (int i = 0; i < pixelsAtOnce; i++) steps[i] = uint32_t(i * du);
    for (int i = 0; i < count; i += pixelsAtOnce) {
        i = std::min(i, count - pixelsAtOnce); // the last ones may overlap those before
        int32_t start = u + i * du;
#if VECTOR_BYTES == 32
        const uint32_t* from = row + (start >> 16);
        Pixels places = (steps + uint32_t(start & 0xffff)) >> 16;
        Pixels left, right;
        if (du <= 0x10000) {
            left = __builtin_shuffle(load(from), places);
            right = __builtin_shuffle(load(from + 1), places);
        } else {
            left = __builtin_shuffle(load(from), load(from + pixelsAtOnce), places);
            right = __builtin_shuffle(load(from + 1), load(from + 1 + pixelsAtOnce), places);
        }
#else
        auto pair = [&](int number) {
            long long both;
            std::memcpy(&both, row + ((start + number * du) >> 16), sizeof both);
            return both;
        };
        Pixels first = (Pixels)Pairs{pair(0), pair(1)}, second = (Pixels)Pairs{pair(2), pair(3)};
        Pixels left = __builtin_shufflevector(first, second, 0, 2, 4, 6);
        Pixels right = __builtin_shufflevector(first, second, 1, 3, 5, 7);
#endif
        if (isEmpty(left | right)) { // light and rings are mostly empty
            store(to + i, Pixels{});
            continue;
        }
        Lanes share = spread((steps + uint32_t(start)) >> 8 & 0xff);
        store(to + i, join(mix(split(left), split(right), share)));
    }
}
