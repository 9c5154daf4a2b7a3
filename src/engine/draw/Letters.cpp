#include "engine/draw/Letters.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

#include <SDL2/SDL_ttf.h>

namespace engine {

namespace {

using OpenFont = std::unique_ptr<TTF_Font, decltype(&TTF_CloseFont)>;

constexpr int measureSize = 1000; // lengths are whole pixels, so they are taken from big letters
constexpr float far = 1e9f;

// The squared distance from each place on a line to the nearest "start", whose own squares are given: the lowest of
// the parabolas that stand there.
void spread(float* line, int count, ptrdiff_t step) {
    static thread_local std::vector<float> lengths;
    static thread_local std::vector<int> places;
    lengths.resize(2 * count + 1), places.resize(count);
    float *from = lengths.data(), *ends = from + count; // as plain pointers they stay in registers
    int* tops = places.data();
    for (int i = 0; i < count; i++) from[i] = line[i * step];
    if (std::all_of(from, from + count, [from](float n) { return n == from[0]; })) return;
    int last = 0;
    tops[0] = 0, ends[0] = -far, ends[1] = far;
    for (int i = 1; i < count; i++) {
        if (from[i] == far) continue; // nothing is nearest to it
        auto meeting = [&](int top) {
            return (from[i] - from[top] + float(i * i - top * top)) / float(2 * (i - top));
        };
        float at = meeting(tops[last]);
        while (at <= ends[last]) at = meeting(tops[--last]);
        tops[++last] = i, ends[last] = at, ends[last + 1] = far;
    }
    for (int i = 0, top = 0; i < count; i++) {
        while (ends[top + 1] < float(i)) top++;
        line[i * step] = float((i - tops[top]) * (i - tops[top])) + from[tops[top]];
    }
}

void spread(std::vector<float>& field, int width, int height) {
    for (int x = 0; x < width; x++) spread(&field[x], height, width);
    for (int y = 0; y < height; y++) spread(&field[size_t(y) * width], width, 1);
}

// A pixel that is partly covered lies as near to the edge as its share says.
std::vector<float> distances(const std::vector<float>& covered, int width, int height) {
    std::vector<float> outside(covered.size()), inside(covered.size());
    for (size_t i = 0; i < covered.size(); i++) {
        float over = covered[i] - 0.5f;
        outside[i] = covered[i] <= 0 ? far : over < 0 ? over * over : 0;
        inside[i] = covered[i] >= 1 ? far : over > 0 ? over * over : 0;
    }
    spread(outside, width, height);
    spread(inside, width, height);
    for (size_t i = 0; i < covered.size(); i++) outside[i] = std::sqrt(inside[i]) - std::sqrt(outside[i]);
    return outside;
}

}

struct Letters::File {
    explicit File(const Font::File& look)
        : bytes(look.data->bytes()), own(Text::letters(look.letters)), size(look.size),
          thicken(look.thicken) {}

    OpenFont open(int pixels) const {
        SDL_RWops* file = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
        OpenFont font(file ? TTF_OpenFontRW(file, 1, int(std::lround(float(pixels) * size))) : nullptr,
                      TTF_CloseFont);
        if (font) TTF_SetFontHinting(font.get(), TTF_HINTING_NONE);
        return font;
    }

    // In the list of its own letters, such as "A-Z!".
    bool isOwn(char32_t code) const {
        for (size_t i = 0; i < own.size(); ++i) {
            bool isRange = i + 2 < own.size() && own[i + 1] == U'-';
            if (code >= own[i] && code <= own[isRange ? i + 2 : i]) return true;
            if (isRange) i += 2;
        }
        return false;
    }

    const Bytes bytes;
    const std::u32string own;
    const float size, thicken;
    const OpenFont drawn = open(fieldSize), measured = open(measureSize);
};

Letters::Letters(const Font& font) {
    static const bool isReady = TTF_Init() == 0;
    for (auto& file : font.files) {
        if (!isReady || !file.data) continue;
        files_.push_back(std::make_unique<File>(file));
        if (files_.back()->drawn && files_.back()->measured) continue;
        Log::error(file.data->name + " is no font that can be read: " + TTF_GetError());
        files_.pop_back();
    }
    if (files_.empty()) return;
    int left, right, bottom, top, advance;
    TTF_GlyphMetrics32(files_[0]->measured.get(), 'H', &left, &right, &bottom, &top, &advance);
    capitals_ = float(top) / measureSize;
}

Letters::Letters() = default;
Letters::~Letters() = default;

std::shared_ptr<Letters> Letters::of(Font& font) {
    if (!font.letters) font.letters = std::make_shared<Letters>(font);
    return font.letters;
}

Letters::File* Letters::fileWith(char32_t code) {
    for (bool isOwn : {true, false})
        for (auto& file : files_)
            if (file->own.empty() != isOwn && (!isOwn || file->isOwn(code)) &&
                TTF_GlyphIsProvided32(file->drawn.get(), code))
                return file.get();
    return files_.empty() ? nullptr : files_[0].get();
}

const Letters::Letter& Letters::letter(char32_t code) {
    auto [found, isNew] = letters_.try_emplace(code);
    Letter& letter = found->second;
    File* file = isNew ? fileWith(code) : nullptr;
    if (!file) return letter;

    int left, right, bottom, top, advance;
    if (TTF_GlyphMetrics32(file->measured.get(), code, &left, &right, &bottom, &top, &advance) != 0)
        return letter;
    letter.advance = float(advance) / measureSize;
    letter.thicken = file->thicken;
    TTF_GlyphMetrics32(file->drawn.get(), code, &left, &right, &bottom, &top, &advance);
    std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> drawn(
        TTF_RenderGlyph32_Blended(file->drawn.get(), code, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!drawn || right <= left) return letter;

    // The surface begins at the letter's place or left of it, and its line lies so far below the top.
    int line = std::max(TTF_FontAscent(file->drawn.get()), top), x = std::max(left, 0), y = line - top;
    int width = std::min(right - left, drawn->w - x), height = std::min(top - bottom, drawn->h - y);
    letter.width = width + 2 * fieldMargin;
    letter.height = height + 2 * fieldMargin;
    letter.corner = Vec2(float(left - fieldMargin), float(top - height - fieldMargin)) / fieldSize;
    std::vector<float> covered(size_t(letter.width) * letter.height);
    for (int row = 0; row < height; row++) {
        auto* from = static_cast<const char*>(drawn->pixels) + ptrdiff_t(y + row) * drawn->pitch;
        float* to = &covered[size_t(letter.height - 1 - fieldMargin - row) * letter.width + fieldMargin];
        for (int i = 0; i < width; i++)
            to[i] = float(reinterpret_cast<const uint32_t*>(from)[x + i] >> 24) / 255;
    }
    letter.field = distances(covered, letter.width, letter.height);
    return letter;
}

// The widths of texts with and without the first letter say it. Blanks on both sides keep out what reaches beyond.
// Pairs only draw closer: what seems wider has another shape in the middle of a word, which isn't drawn.
float Letters::kerning(char32_t first, char32_t second) {
    auto [found, isNew] = kernings_.try_emplace(uint64_t(first) << 32 | second);
    File* file = isNew ? fileWith(first) : nullptr;
    if (!file || file != fileWith(second)) return found->second;
    auto width = [&](std::u32string_view text) {
        int width = 0;
        TTF_SizeUTF8(file->measured.get(), Text::fromLetters(text).c_str(), &width, nullptr);
        return width;
    };
    const char32_t with[] = {' ', first, second, ' '}, without[] = {' ', second, ' '};
    float between = float(width({with, 4}) - width({without, 3})) / measureSize - letter(first).advance;
    found->second = std::min(0.f, between);
    return found->second;
}

}
