// Names of pictures by the icon type of a quest.
#pragma once

#include "core/game.h"
#include "engine/assets/Assetlet.h"

namespace game {

class QuestIconsCollection : public Assetlet {
public:
    std::vector<std::string> names;

    const std::string& operator[](int i) const { return names.at(size_t(i)); }
    static void describe(Describe<QuestIconsCollection>&);
};

}
