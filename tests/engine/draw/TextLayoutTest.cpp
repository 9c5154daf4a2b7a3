/*
 * Lays out short texts and checks where lines break, how large the letters get, which tags are
 * understood and how the result is drawn. Widths aren't written as numbers but measured with the
 * same fonts, by laying out a sample text first and building the box from its size, so the tests
 * don't depend on a font's exact measures. Wrapping and shrinking are off until a test sets them
 * in the shared style, which counts for each layout made after that.
 */
#include "engine/base/Text.h"
#include "engine/draw/TextPicture.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

class TextLayoutTest : public testing::Test {
protected:
    TextLayoutTest() {
        // The order matters: the second font is only asked for letters that the first one lacks.
        for (const char* name : {"comfortaa/Comfortaa-Bold.ttf", "dejavu/DejaVuSans-Bold.ttf"})
            addFile(std::string("/usr/share/fonts/truetype/") + name);
        style.font = font;
    }
    void addFile(const std::string& path) {
        // A file that isn't there raises no error here. The stream then gives no bytes, and the
        // tests fail later on their measures.
        std::ifstream file(path, std::ios::binary);
        font->files.emplace_back().data = new FileAsset;
        font->files.back().data->onBytes({std::istreambuf_iterator<char>(file), {}});
    }
    TextLayout layout(std::string_view text, Vec2 box = {1000, 100}) { return TextLayout(text, style, box); }

    Ref<Font> font = new Font;
    TextStyle style;
};

}

TEST_F(TextLayoutTest, breaksLinesBetweenWords) {
    // Measured before wrapping is on, so this is the full width of two words on one line.
    float wide = layout("aaaa bbbb").size().x;
    EXPECT_EQ(layout("aaaa bbbb cccc").lineCount(), 1);
    // The line break at the end opens a third line, though it is empty.
    EXPECT_EQ(layout("aaaa\nbbbb\n").lineCount(), 3);
    style.wrap = true;
    EXPECT_EQ(layout("aaaa bbbb cccc", {wide + 1, 100}).lineCount(), 2);
    EXPECT_EQ(layout("aaaa bbbb    cccc", {wide + 1, 100}).lineCount(), 2)
        << "blanks at the end of a line take no room";
    EXPECT_EQ(layout("aaaaaaaaaaaa", {wide + 1, 100}).lineCount(), 2) << "a word that is too long is broken";
    EXPECT_EQ(layout("", {wide, 100}).lineCount(), 1);
    // A box without width still gets one letter on each line instead of an endless search for one
    // that fits.
    EXPECT_EQ(layout("aaa", {0, 0}).lineCount(), 3);
}

TEST_F(TextLayoutTest, leavesNoSingleWordBelowTheOthers) {
    style.wrap = true;
    float three = layout("aaaa aaaa aaaa").size().x, two = layout("aaaa aaaa").size().x;
    // Three words fit, so filling the first line would leave the fourth word alone; two and two is
    // wanted instead.
    Vec2 box(three + 1, 100);
    for (Align align : {Align::Centre, Align::Left}) {
        style.align = align;
        TextLayout text = layout("aaaa aaaa aaaa aaaa", box);
        EXPECT_EQ(text.lineCount(), 2);
        EXPECT_FLOAT_EQ(text.size().x, two);
    }
}

TEST_F(TextLayoutTest, shrinksUntilItFits) {
    style.shrink = true;
    TextLayout text = layout("A caption for a small button", {200, 40});
    EXPECT_LT(text.letterSize(), 30);
    EXPECT_LE(text.size().x, 200);
    // It must not shrink further than it needs to, so nearly the whole width stays in use.
    EXPECT_GT(text.size().x, 190);
    // A short text keeps the size of the style, as shrinking never enlarges.
    EXPECT_EQ(layout("Go", {200, 40}).letterSize(), 30);
    style.wrap = true;
    text = layout("A caption for a small button", {200, 80});
    EXPECT_GT(text.lineCount(), 1);
    EXPECT_LE(text.size().y, 80);
}

TEST_F(TextLayoutTest, readsKnownTags) {
    struct Case {
        const char *text, *plain;
    };
    for (auto [text, plain] :
         {Case{"<b>a</b><i>b</i>", "ab"}, {"<color=#ff0000>ab</color>c", "abc"}, {"</b></i></color>a", "a"}})
        EXPECT_EQ(layout(text).letters().size(), std::strlen(plain)) << text;
    // Anything that isn't exactly a known tag stays in the text, letter by letter.
    for (const char* text : {"<u>a</u>", "a<b", "1<2>0", "<color=red>a", "<>", "<color=#12>"})
        EXPECT_EQ(layout(text).letters().size(), std::strlen(text)) << text;

    auto letters = layout("<color=#ff0000>a<b>b</b></color><i>c</i>").letters();
    EXPECT_EQ(letters[0].colour, Colour(1, 0, 0));
    EXPECT_EQ(letters[1].colour, Colour(1, 0, 0));
    EXPECT_TRUE(!letters[0].isBold && letters[1].isBold && !letters[2].isBold);
    // After the closing tag the letter has no colour of its own, which is not the same as having
    // black.
    EXPECT_TRUE(letters[2].isSlanted && !letters[2].colour);
}

TEST_F(TextLayoutTest, measuresWithKerningAndFallback) {
    EXPECT_LT(layout("AV").size().x, layout("A").size().x + layout("V").size().x);
    EXPECT_GT(layout("x j").size().x, layout("xj").size().x + 6) << "a letter that reaches to the left";
    EXPECT_FALSE(layout("₽").letters().empty()) << "only the second font has it";
    EXPECT_FALSE(layout("Ж").letters().empty());
}

TEST_F(TextLayoutTest, leavesNoHolesInHandwriting) {
    // Leaves the new font as the only one, so no letter can come from the other two.
    font->files.clear();
    addFile("content/resources/fonts/Caveat-Bold.ttf");
    for (const char* pair : {"ст", "ьм", "рт"}) {
        // Each of these letters takes two bytes in UTF-8, so this cuts the pair in its middle.
        std::string first(pair, 2), second(pair + 2);
        EXPECT_LE(layout(pair).size().x, layout(first).size().x + layout(second).size().x + 0.01f) << pair;
    }
}

TEST_F(TextLayoutTest, isDrawnWithARim) {
    TextLook look{.colour = {1, 1, 1}, .rimColour = {1, 0, 0}, .rim = 3};
    TextLayout text = layout("I", {100, 60});
    TextPicture drawn = TextPicture::draw(text, look, 2);
    auto at = [&](Vec2 place) {
        // The picture holds only the drawn part, so a place in the box is first measured from its
        // corner and then doubled, as it is drawn at twice the size.
        Vec2 pixel = (place - drawn.corner) * 2;
        return drawn.picture.pixels()[int(pixel.y) * drawn.picture.width + int(pixel.x)];
    };
    EXPECT_EQ(at({50, 30}), (Pixel{255, 255, 255, 255}))
        << "the middle of the box is the middle of the letter";
    int white = 0, red = 0;
    int row = int((30 - drawn.corner.y) * 2) * drawn.picture.width;
    for (int x = 0; x < drawn.picture.width; x++) {
        Pixel pixel = drawn.picture.pixels()[row + x];
        // Green tells the two apart, since red is full in both white and the rim. Pixels that are
        // mostly transparent count as neither.
        white += pixel.g > 128;
        red += pixel.a > 128 && pixel.g < 128;
    }
    // Two sides with a rim of 3 each, at twice the size: 12 pixels.
    EXPECT_NEAR(red, 2 * 2 * 3, 1);
    EXPECT_NEAR(white, 9, 3);
    EXPECT_EQ(TextPicture::draw(layout("  "), look, 2).picture.width, 0);
}

TEST_F(TextLayoutTest, keepsWordsTogetherThatBelongTogether) {
    style.wrap = true;
    // Counts the letters in the first line of a text, in a box just wide enough for the widest
    // sample. Blanks give no letters, so "aaaa bbbb —" counts 9.
    auto firstLine = [&](std::string_view text, std::string_view widest) {
        std::string word =
            Text::replace(widest, " ", "-"); // as wide, so that the lines stay as long as they can be
        float width = std::max(layout(widest).size().x, layout(word).size().x) + 1;
        auto all = layout(std::string(text) + "\n" + word, {width, 1000});
        // Letters in one line share their y, so those level with the first letter make up the
        // first line.
        float top = all.letters()[0].place.y;
        return std::ranges::count_if(all.letters(), [&](auto& letter) { return letter.place.y == top; });
    };
    EXPECT_EQ(firstLine("aaaa bbbb — cccc dddd eeee", "aaaa bbbb —"), 9) << "a dash begins no line";
    // The dash has no room behind "bbb" and may not begin a line, so "bbb" goes down with it and 4
    // letters stay.
    EXPECT_EQ(firstLine("aaaa bbb — cccc dddd", "aaaa bbb  "), 4);
    EXPECT_EQ(firstLine("aaaa i bbbb cccc", "aaaa i b"), 4) << "no single letter ends one";
    EXPECT_EQ(firstLine("aaaa! He bbbb cccc", "aaaa! He b"), 5) << "and no sentence begins there";
    EXPECT_EQ(firstLine("Это всё для шестидесяти", "Это всё для ше"), 6) << "nor a Russian preposition";
    EXPECT_EQ(firstLine("aaaa bbb 24 cccc", "aaaa bbb 2"), 4) << "a number stays with its word";
    EXPECT_EQ(firstLine("aaaa bb 24 cccc dddd", "aaaa bb 24 c"), 4) << "and with what it counts";
    // A third word would fit, yet the line ends after "aa." with 4 + 3 letters, because the rest
    // fills exactly one more line. In the narrower box below, the rest would need two, so the line
    // is filled up.
    EXPECT_EQ(firstLine("aaaa aa. aaaa aaaa aaaa", "aaaa aaaa aaaa"), 7) << "a sentence ends one";
    EXPECT_EQ(firstLine("aaaa aa. aaaa aaaa aaaa", "aaaa aa. aaaa"), 11) << "where the next one has room";
    // Ending after "aaa." would leave a line of four letters, so the sentence is ignored and 4 + 3
    // * 4 letters stay.
    EXPECT_EQ(firstLine("aaa. aaaa aaaa aaaa aaaa", "aaaa aaaa aaaa aaaa"), 16) << "and none gets short";
    // Keeping each single letter with the next word would leave no place to break at all, so that
    // rule gives way here.
    EXPECT_EQ(layout("i i i i", {layout("i i ").size().x, 1000}).lineCount(), 2) << "rather than cut a word";
}

TEST(TextLayout, worksWithoutAnyFont) {
    // The style's font is null here. The text still takes room and has a line, but there are no
    // letters to draw.
    TextLayout text("some words", {}, {1000, 100});
    EXPECT_EQ(text.lineCount(), 1);
    EXPECT_GT(text.size().x, 0);
    EXPECT_TRUE(text.letters().empty());
}

}
