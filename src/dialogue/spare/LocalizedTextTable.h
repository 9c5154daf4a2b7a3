// Texts in several languages, for labels with a LocalizeUIText.
#pragma once

#include "core/game.h"
#include "engine/assets/Assetlet.h"

namespace game {

class LocalizedTextTable : public Assetlet {
public:
    struct LocalizedTextField {
        std::string name;
        std::vector<std::string> values; // one for each language
        static void describe(Describe<LocalizedTextField>&);
    };
    std::vector<std::string> languages; // their codes; the first one is the default
    std::vector<LocalizedTextField> fields;

    bool containsField(const std::string& fieldName) const;
    // In the player's language; empty when there is none.
    std::string getText(const std::string& fieldName) const;

    static void describe(Describe<LocalizedTextTable>&);
};

}
