/*
 * Holds the words scripts may use, and turns moves into verb forms and back. Words are found by
 * their place in a list, counted from 1, so that 0 can mean none.
 */
#include "dialogue/script/ScriptWords.h"

#include "engine/base/Text.h"

namespace game {

const std::vector<std::string>& ScriptWords::moods() {
    static const std::vector<std::string> moods{"calm", "happy", "sad", "surprised", "cross", "thinking"};
    return moods;
}

const std::vector<std::string>& ScriptWords::gestures() {
    static const std::vector<std::string> gestures{"waves",  "nods",      "shakes", "points",
                                                   "shrugs", "scratches", "laughs", "jumps"};
    return gestures;
}

std::string ScriptWords::verbOf(const std::string& move) {
    std::vector<std::string> words = Text::split(move, "_");
    std::string& verb = words[0];
    // Asked before the verb changes: "fish" gets "es", while "carry" becomes "carrie" and then
    // takes a plain "s".
    bool hisses = std::ranges::any_of(std::array{"s", "sh", "ch", "x"},
                                      [&](auto ending) { return verb.ends_with(ending); });
    if (verb.ends_with("ry")) verb.replace(verb.size() - 1, 1, "ie"); // carries
    verb += hisses ? "es" : "s";
    return Text::join(words, " ");
}

std::string ScriptWords::moveOf(const std::string& verb) {
    std::vector<std::string> words = Text::split(verb, " ");
    // Each guess must give the same verb again through verbOf. "fishes" is tried as "fisy", which
    // fails, then as "fish", which fits.
    for (size_t cut : {3, 2, 1}) { // carries, fishes, waves
        if (words[0].size() <= cut) break;
        std::string move = words[0].substr(0, words[0].size() - cut) + (cut == 3 ? "y" : "");
        if (verbOf(move) != words[0]) continue;
        words[0] = move;
        return Text::join(words, "_");
    }
    // A verb that no guess fits comes back unchanged, with its blanks.
    return verb;
}

std::vector<std::string> ScriptWords::names() {
    std::vector<std::string> names;
    for (auto& person : people) names.push_back(person.name);
    return names;
}

int ScriptWords::find(const std::vector<std::string>& words, const std::string& word) {
    auto found = std::ranges::find(words, word);
    return found == words.end() ? 0 : int(found - words.begin()) + 1;
}

}
