// The letters of a font, ready to be drawn at any size, with any rim.
//
// A letter is kept as a field of distances to its edge, from which its shape, a thicker one and a rim all follow.
// Lengths are parts of the letters' size. They are the same whether anything is drawn or not. Without files
// all letters are invisible and of one width.
#pragma once

#include "engine/assets/Font.h"
#include "engine/base/Vec2.h"

namespace engine {

class Letters {
public:
    Letters(); // invisible ones
    explicit Letters(const Font& font);
    ~Letters();
    static std::shared_ptr<Letters> of(Font& font); // made when first asked for

    struct Letter {
        float advance = 0.6f; // to the next one
        float thicken = 0;    // how much thicker its strokes are drawn than the field has them
        Vec2 corner;          // the lower left of the field, from the letter's place on the line
        int width = 0, height = 0;
        std::vector<float> field; // distance to the edge, in pixels of the field; inside it is positive
    };
    const Letter& letter(char32_t code);
    float kerning(char32_t first, char32_t second); // what to add to the first one's advance

    float capitals() const { return capitals_; } // their height

    static constexpr int fieldSize = 64;   // pixels for the letters' size
    static constexpr int fieldMargin = 16; // so far the field reaches around a letter

private:
    struct File;
    File* fileWith(char32_t code);

    std::vector<std::unique_ptr<File>> files_;
    std::unordered_map<char32_t, Letter> letters_;
    std::unordered_map<uint64_t, float> kernings_;
    float capitals_ = 0.7f;
};

}
