// The words that all scripts share. A new person is a row here, a doll in content/resources/people/ and a face in
// portraits/, both of that name. The parrot has no doll: it is a thing of the island. The aunts have no face: they are seen
// in pictures, and say nothing on the screen of conversations.
#pragma once

#include "core/game.h"

namespace game {

struct ScriptWords {
    struct Person {
        const char *name, *id; // in scripts; in the database and on the island
        const char* shown;     // over their lines; null: without a face
    };
    static constexpr Person people[] = {{"Captain", "captain", "Captain"}, {"Ilka", "ilka", "Ilka"},
                                        {"Panda", "panda", "Panda"},       {"Nora", "nora", "Nora"},
                                        {"Parrot", "parrot", "Parrot"},    {"Mum", "mum", "Nora, 38"},
                                        {"Tilda", "tilda", nullptr},       {"Matilda", "matilda", nullptr}};
    static constexpr int captain = 1, player = std::size(people) + 1; // places in the list count from 1

    static const std::vector<std::string>&moods(), &gestures();
    // "fishes" for the move "fish", "looks up" for "look_up", and back.
    static std::string verbOf(const std::string&move), moveOf(const std::string&verb);
    static std::vector<std::string> names(); // of all people

    // The place of a word, from 1; 0 when it isn't among them.
    static int find(const std::vector<std::string>& words, const std::string& word);
};

}
