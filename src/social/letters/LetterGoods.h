// What letters bring, each once. The game server crosses a letter off and answers with its goods, and with the same ones when it
// is asked again. So a letter is noted before; what is noted and not paid is asked for at the next look into the box.
//
//   LetterGoods::note({5}, {this, …});       then the server is asked
//   LetterGoods::pay(5, answer["modifications"]);
#pragma once

#include "core/json/JSONNode.h"
#include "data/entities/UDModification.h"
#include "engine/base/Action.h"

namespace game {

class LetterGoods {
public:
    static constexpr int64_t notesLast = 60 * 24 * 3600; // seconds; as long as the server knows letters

    static std::string claimOf(int id) { return "letter." + Text::toText(id); }
    static int roomForLives();
    static bool hasRoomFor(const std::string& type) { return type != "send_life" || roomForLives() > 0; }

    static void note(const std::vector<int>& ids, Action<bool> written); // false: nothing can be written now
    static std::vector<int> noted();
    // Marks of letters that were paid so long ago that the server can't bring them any more. `listed` still lie in the box.
    static void forgetOld(const std::set<int>& listed);
    // False: there is no room now, or it can't be given now. The note stays.
    static bool pay(int id, const JSONNode& modifications);

private:
    static UDModifications read(const JSONNode& modifications, const std::string& mark);
};

}
