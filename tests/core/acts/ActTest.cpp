/*
 * Checks how acts are read from text, held back, carried out and written out again, using a small
 * act defined here. CookAct binds its words to its members in the constructor, Act::read fills
 * them, and begin leaves them in the shared `cooked`, where the tests look. The shared `isWarm`
 * decides through obstacle whether a script may go on.
 */
#include "core/acts/ActScript.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

namespace {

std::vector<std::string> cooked;
bool isWarm = true;

class CookAct : public Act {
public:
    CookAct() : Act("cook", "a soup") {
        // The function lists the soups that checkChoices accepts; the refusals below quote this
        // list or the nearest name from it.
        takes("soup", soup_, [] { return std::vector<std::string>{"fish", "pea"}; });
        takes("pots", pots_);
        takes("place", place_);
        takes("guests", guests_);
    }
    std::string obstacle() const override { return isWarm ? "" : "the stove is cold"; }
    void begin() override {
        cooked = guests_;
        // The single values become the first entry, before the guests. Places are written counting
        // from 1 but kept counting from 0, so "4,1" arrives here as 3,0.
        cooked.insert(cooked.begin(), Text::format("{0} {1} {2},{3}", soup_, pots_, place_.x, place_.y));
    }
    static void describe(Describe<CookAct>&);

private:
    std::string soup_;
    int pots_ = 0;
    Vec2 place_;
    std::vector<std::string> guests_;
};
DESCRIBE(CookAct) { d.base<Act>().creates<Act>(); }

std::string errorOf(const std::string& text) {
    try {
        // Both reading and checking can throw, so both stand inside the try.
        for (auto& act : Act::read(text)) act->checkChoices();
    } catch (const Error& error) {
        return error.what();
    }
    return "";
}

}

TEST(Act, takesItsWordsAndWaitsUntilTheGameIsReady) {
    TestEngine engine;
    isWarm = false;
    // The semicolon inside the quotes belongs to the guest's name and doesn't end the act.
    ActScript script(Act::read("cook fish 2 4,1 'Nora; 17' Panda;"));
    auto play = [&] {
        for (int frame = 0; frame < 60; ++frame) {
            script.play();
            engine.frames(1);
        }
    };
    play();
    EXPECT_EQ(script.rest(), "cook fish 2 4,1 'Nora; 17' Panda wasn't done: the stove is cold");
    EXPECT_FALSE(script.isPlayed());
    isWarm = true;
    play();
    EXPECT_TRUE(script.isPlayed());
    EXPECT_EQ(cooked, (std::vector<std::string>{"fish 2 3,0", "Nora; 17", "Panda"}));
}

TEST(Act, readsItsOwnTextAgain) {
    // Inside quotes, two quotes stand for one, so '''' is a single quote and '' an empty word.
    for (auto text : {"cook pea 1 1,1 'it''s; late'", "cook pea 1 1,1 '' ''''"})
        EXPECT_EQ(Act::read(text).at(0)->text(), text);
    Act::read("cook pea 1 1,1 'it''s; late' ''")[0]->begin();
    EXPECT_EQ(cooked, (std::vector<std::string>{"pea 1 0,0", "it's; late", ""}));
}

TEST(Act, saysWhatWouldBeRight) {
    const std::pair<const char*, const char*> cases[] = {
        {"coook fish 1 1,1", "there is no act coook, did you mean cook?"},
        {"cook potatoes 1 1,1", "cook potatoes 1 1,1: there is no soup potatoes; there are fish, pea"},
        {"cook fish", "cook fish lacks a whole number: pots"},
        {"cook fish many 1,1", "cook fish many 1,1: pots is a whole number, not many"},
        {"cook fish 1 1.5,1", "cook fish 1 1.5,1: place is a place like 4,4, not 1.5,1"},
        {"cook fisch 1 1,1", "cook fisch 1 1,1: there is no soup fisch, did you mean fish?"},
        {"wait 1 2", "wait 1 2 has a word too many: 2"},
        {"cook 'fish", "a quote of \"cook 'fish\" never ends"},
    };
    for (auto [text, message] : cases) EXPECT_EQ(errorOf(text), message);
}

}
