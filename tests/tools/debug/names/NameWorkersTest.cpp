/*
 * Checks the two name workers side by side on one table of cases, one searching for plain text and
 * the other for a regular expression. A second test feeds the plain worker to the scene search as
 * its filter and checks which nodes come back and in what order.
 */
#include "engine/base/Error.h"
#include "tests/support/TestGame.h"
#include "tools/spare/RegExNameWorker.h"
#include "tools/spare/SceneFindTool.h"
#include "tools/spare/SimpleNameWorker.h"

namespace game {

TEST(NameWorkers, replaceSoManyPlacesOrAll) {
    const struct {
        const char *condition, *name, *replacer;
        bool ignoreCase;
        // -1 replaces all places, 0 none, and 1 only the first from the left.
        int count;
        // A null regex skips that worker. Replaced text isn't searched again: "aaa" gives "a" for
        // its first two letters and keeps the third, so "aa". The plain worker finds no "(b)c" in
        // "abc", while the other puts the group b in place of "bc".
        const char *simple, *regex;
    } cases[] = {
        {"ab", "xABxab", "Q", true, 1, "xQxab", "xQxab"},
        {"ab", "xABxab", "Q", true, -1, "xQxQ", "xQxQ"},
        {"ab", "xABxab", "Q", false, -1, "xABxQ", "xABxQ"},
        {"ab", "xABxab", "Q", true, 0, "xABxab", "xABxab"},
        {"aa", "aaa", "a", false, -1, "aa", "aa"},
        {"", "abc", "Q", true, -1, "abc", nullptr},
        {"(b)c", "abc", "$1", false, -1, "abc", "ab"},
    };
    for (auto& one : cases) {
        SimpleNameWorker simple(one.condition, one.ignoreCase);
        EXPECT_EQ(simple.replace(one.name, one.replacer, one.count), one.simple) << one.condition;
        if (!one.regex) continue;
        RegExNameWorker regex(one.condition, one.ignoreCase);
        EXPECT_EQ(regex.replace(one.name, one.replacer, one.count), one.regex) << one.condition;
    }
    EXPECT_FALSE(SimpleNameWorker("", true).isWantedName("abc"));
    EXPECT_THROW(RegExNameWorker("(", false), Error);
}

TEST(NameWorkers, aSearchGivesParentsFirst) {
    TestGame engine;
    auto root = SceneNode::create("Box"), shelf = SceneNode::create("Shelf", root);
    auto small = SceneNode::create("small box", shelf), last = SceneNode::create("BOX", root);
    SimpleNameWorker boxes("box", true);
    SceneFindTool tool([&](const std::string& name) { return boxes.isWantedName(name); });
    // The shelf doesn't match but is still searched, and its box comes before the later child of
    // the root: depth first.
    EXPECT_EQ(tool.filterObjects(root), (std::vector{root, small, last}));
    EXPECT_EQ(tool.filterObjects(), (std::vector{root, small, last}));
}

}
