// What is true of each kind of letter between friends: one row, which all other code asks. What a letter brings, the game server
// knows (scripts/gameserver/letters.json).
#pragma once

#include "core/game.h"

namespace game {

struct LetterKind {
    enum class Arrival {
        Waits,     // until the player takes it
        WaitsSeen, // until the player has looked at the list
        PutAway,   // by itself; the list shows it once
        Told,      // likewise, and a notice tells of it at once
    };
    enum class Purpose { Other, Invitation, Help };

    std::string type;
    Arrival arrival;
    // Its row in the list: what stands at the end, of `Ends` in friends/Row, and the key of the words beside the sender.
    std::string end, words;
    std::string answer; // the type with which it is answered
    std::string text;   // the player's own letter says one of the texts whose keys begin with this
    Purpose purpose = Purpose::Other;
    bool raisesFlag = false; // of the letter box, until it is read

    bool waits() const { return arrival == Arrival::Waits || arrival == Arrival::WaitsSeen; }

    static const std::vector<LetterKind>& all();
    static const LetterKind* find(const std::string& type); // null: this game doesn't know it
};

}
