#include "story/dialogue/script/ScriptWords.h"

#include "core/util/StringTools.h"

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
    bool hisses = false;
    for (auto ending : {"s", "sh", "ch", "x"}) hisses |= move.ends_with(ending);
    return move + (hisses ? "es" : "s");
}

std::vector<std::string> ScriptWords::speakers() {
    std::vector<std::string> names;
    for (auto& person : people) names.push_back(person.name);
    return names;
}

int ScriptWords::find(const std::vector<std::string>& words, const std::string& word) {
    auto found = std::ranges::find(words, word);
    return found == words.end() ? 0 : int(found - words.begin()) + 1;
}

std::vector<std::string> ScriptWords::nearest(const std::string& word, std::vector<std::string> words,
                                              size_t count) {
    std::ranges::stable_sort(words, {},
                             [&](auto& one) { return StringTools::levensteinDistance(word, one); });
    words.resize(std::min(words.size(), count));
    return words;
}

std::string ScriptWords::hint(const std::string& word, const std::vector<std::string>& words) {
    auto found = nearest(word, words, 1);
    bool isNear = !found.empty() &&
                  StringTools::levensteinDistance(word, found[0]) <= std::max(2, int(word.size()) / 2);
    return isNear ? ", did you mean " + found[0] + "?" : "";
}

}
