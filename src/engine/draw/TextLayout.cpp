#include "engine/draw/TextLayout.h"

#include "engine/assets/Assets.h"
#include "engine/base/Text.h"

namespace engine {

namespace {

constexpr float lineHeight = 1.2f; // parts of the letters' size
constexpr float smallest = 0.3f;   // to which a text shrinks

// A letter of the text with what the tags around it say.
struct Sign {
    char32_t code;
    bool isBold, isSlanted;
    std::optional<Colour> colour;
};

std::vector<Sign> readTags(std::string_view text) {
    std::u32string codes = Text::letters(text);
    std::vector<Sign> signs;
    int bold = 0, slanted = 0;
    std::vector<Colour> colours;
    auto take = [&](std::string_view tag) {
        if (tag == "b") return ++bold, true;
        if (tag == "/b") return bold = std::max(bold - 1, 0), true;
        if (tag == "i") return ++slanted, true;
        if (tag == "/i") return slanted = std::max(slanted - 1, 0), true;
        if (tag == "/color") return colours.empty() || (colours.pop_back(), true);
        if (!tag.starts_with("color=")) return false;
        auto colour = Colour::parse(tag.substr(6));
        if (colour) colours.push_back(*colour);
        return colour.has_value();
    };
    for (size_t i = 0; i < codes.size(); i++) {
        size_t end = codes[i] == '<' ? codes.find('>', i) : codes.npos;
        if (end != codes.npos &&
            take(Text::fromLetters(std::u32string_view(codes).substr(i + 1, end - i - 1))))
            i = end;
        else if (codes[i] != '\r')
            signs.push_back({codes[i], bold > 0, slanted > 0,
                             colours.empty() ? std::nullopt : std::optional(colours.back())});
    }
    return signs;
}

// The signs from `begin` to before `end`, and how far they reach. Lengths here are parts of the letters' size.
struct Line {
    size_t begin, end;
    float width;
    bool cutsWord = false; // at its end
    bool isTorn = false;   // between words that belong together
};

class Lines {
public:
    Lines(const std::vector<Sign>& signs, Letters& letters) : signs_(signs) {
        for (size_t i = 0; i < signs.size(); i++) {
            if (signs[i].code == '\n') {
                advances_.push_back(0);
                continue;
            }
            bool isPair = i + 1 < signs.size() && signs[i + 1].code != '\n';
            advances_.push_back(letters.letter(signs[i].code).advance +
                                (isPair ? letters.kerning(signs[i].code, signs[i + 1].code) : 0));
        }
    }

    float advance(size_t sign) const { return advances_[sign]; }

    // Breaks after the last blank that fits, between words that belong together only where there is no other; a word that is
    // too long alone is broken anywhere.
    std::vector<Line> broken(float width) const {
        std::vector<Line> lines;
        Line line{0, 0, 0};
        size_t blank = 0, torn = 0; // the place after the last one in the line; 0: none
        for (size_t i = 0; i <= signs_.size(); i++) {
            if (i == signs_.size() || signs_[i].code == '\n') {
                lines.push_back(closed(line.begin, i, false));
                line = {i + 1, i + 1, 0};
                blank = torn = 0;
                continue;
            }
            bool isBlank = signs_[i].code == ' ';
            line.width += advances_[i];
            if (isBlank) (belongTogether(i) ? torn : blank) = i + 1;
            if (isBlank || line.width <= width || i == line.begin) continue;
            size_t next = blank ? blank : torn ? torn : i;
            lines.push_back(closed(line.begin, next, !blank && !torn));
            lines.back().isTorn = !blank && torn;
            line = {next, next, 0};
            blank = torn = 0;
            i = next - 1;
        }
        return lines;
    }

    // As many lines, of about the same length: no single word is left over.
    std::vector<Line> balanced(const std::vector<Line>& lines) const {
        float high = std::ranges::max(lines, {}, &Line::width).width, low = high / 2;
        std::vector<Line> best = lines;
        for (int i = 0; i < 6; i++) {
            float middle = (low + high) / 2;
            auto tried = broken(middle);
            bool isGood = tried.size() == lines.size() && std::ranges::none_of(tried, &Line::cutsWord) &&
                          std::ranges::count(tried, true, &Line::isTorn) <=
                              std::ranges::count(lines, true, &Line::isTorn);
            (isGood ? high : low) = middle;
            if (isGood) best = std::move(tried);
        }
        return best;
    }

    // The upper one of two lines ends with a sentence, where neither gets too short by that.
    void breakAfterSentences(std::vector<Line>& lines, float width) const {
        constexpr float shortest = 0.4f; // part of the other line
        for (size_t i = 1; i < lines.size(); i++) {
            if (signs_[lines[i].begin - 1].code == '\n') continue;
            std::pair best(lines[i - 1], lines[i]);
            float longest = width;
            for (size_t blank = best.first.begin + 1; blank < lines[i].end; blank++) {
                if (signs_[blank].code != ' ' || !endsSentence(blank)) continue;
                std::pair two(closed(lines[i - 1].begin, blank, false),
                              closed(blank + 1, lines[i].end, false));
                auto [less, more] = std::minmax(two.first.width, two.second.width);
                if (more > longest || less < shortest * more) continue;
                longest = more;
                best = two;
            }
            std::tie(lines[i - 1], lines[i]) = best;
        }
    }

private:
    bool endsSentence(size_t blank) const {
        constexpr std::u32string_view ends = U".!?…";
        return blank > 0 && ends.find(signs_[blank - 1].code) != ends.npos;
    }

    // The words on both sides of a blank: no line ends with a word of one letter, with a Russian preposition, with a short word
    // that begins a sentence or with a number that counts what follows, or begins with a dash or a number.
    bool belongTogether(size_t blank) const {
        auto isWordEnd = [&](size_t i) {
            return i >= signs_.size() || signs_[i].code == ' ' || signs_[i].code == '\n';
        };
        char32_t next = isWordEnd(blank + 1) ? U' ' : signs_[blank + 1].code;
        size_t word = blank;
        while (word > 0 && !isWordEnd(word - 1)) --word;
        size_t length = blank - word;
        bool beginsSentence = length <= 3 && word > 1 && endsSentence(word - 1);
        static constexpr std::array<std::u32string_view, 18> prepositions{
            U"без", U"во", U"для", U"до", U"за", U"из",  U"ко",  U"на",  U"над",
            U"не",  U"но", U"об",  U"от", U"по", U"под", U"при", U"про", U"со"};
        bool isPreposition = std::ranges::any_of(prepositions, [&](auto& one) {
            return std::ranges::equal(one, std::span(signs_).subspan(word, length), {}, {}, &Sign::code);
        });
        auto isDigit = [](char32_t code) { return code >= '0' && code <= '9'; };
        bool counts = length > 0 && isDigit(signs_[word].code) && isDigit(signs_[blank - 1].code);
        return (length == 1 && signs_[word].code != U'—') || (length > 0 && beginsSentence) ||
               isPreposition || counts || next == U'—' || next == U'–' || isDigit(next);
    }

    Line closed(size_t begin, size_t end, bool cutsWord) const { // without the blanks at its end
        while (end > begin && signs_[end - 1].code == ' ') end--;
        return {begin, end, std::accumulate(advances_.begin() + begin, advances_.begin() + end, 0.f),
                cutsWord};
    }

    const std::vector<Sign>& signs_;
    std::vector<float> advances_;
};

}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, Vec2 box) {
    font_ = style.font ? style.font : Assets::load<Font>("fonts/main");
    static auto none = std::make_shared<Letters>();
    letters_ = font_ ? Letters::of(*font_) : none;
    Letters& letters = *letters_;
    std::vector<Sign> signs = readTags(text);
    Lines all(signs, letters);

    std::vector<Line> lines;
    auto fits = [&](float size) {
        lines = all.broken(style.wrap ? box.x / size : INFINITY);
        size_ = size;
        extent_ = {std::ranges::max(lines, {}, &Line::width).width * size,
                   float(lines.size()) * lineHeight * size};
        return extent_.x <= box.x && extent_.y <= box.y && std::ranges::none_of(lines, &Line::cutsWord);
    };
    if (!fits(style.size) && style.shrink) {
        float low = smallest, high = 1;
        for (int i = 0; i < 8; i++) {
            float middle = (low + high) / 2;
            (fits(style.size * middle) ? low : high) = middle;
        }
        fits(style.size * low);
    }
    lineCount_ = int(lines.size());
    if (style.wrap && lineCount_ > 1) {
        lines = all.balanced(lines);
        all.breakAfterSentences(lines, box.x / size_);
        extent_.x = std::ranges::max(lines, {}, &Line::width).width * size_;
    }

    // The middle of a line is the middle of its capitals.
    float top = extent_.y + (box.y - extent_.y) * shareUp(style.align);
    for (size_t row = 0; row < lines.size(); row++) {
        Vec2 place((box.x - lines[row].width * size_) * shareRight(style.align),
                   top - (float(row) + 0.5f) * lineHeight * size_ - letters.capitals() / 2 * size_);
        for (size_t i = lines[row].begin; i < lines[row].end; i++) {
            const Letters::Letter& shape = letters.letter(signs[i].code);
            if (!shape.field.empty())
                placed_.push_back({&shape, place, signs[i].isBold, signs[i].isSlanted, signs[i].colour});
            place.x += all.advance(i) * size_;
        }
    }
}

}
