// All texts that the player reads, by key, in the current language.
//
// The main table is loaded at the first look-up. A missing text falls back to the table's first language, then to the
// key itself. The language is remembered under the setting "Language". Main thread.
#pragma once

#include "core/game.h"
#include "engine/assets/FileAsset.h"
#include "engine/base/Event.h"

namespace game {

class Localization {
public:
    // "Localization" at first; the next look-up loads the new one.
    static void setLocalizationFileName(const std::string& name);

    static const std::string& language();
    // A name that the table lacks leaves the language as it is, with a warning.
    static void setLanguage(const std::string& name);
    static const std::vector<std::string>& knownLanguages();

    static std::string get(const std::string& key);
    // The form that goes with the amount: a text may have two, "move;moves", or three, "ход;хода;ходов".
    static std::string get(const std::string& key, int amount);
    static bool exists(const std::string& key);

    // Texts that stand in for those of the table; an empty one gives the table's back.
    static void replaceKey(const std::string& key, const std::string& value);
    static void clearReplacements();

    // Replaces the table, or lays this one over it, as a live event does with its texts.
    static bool loadCSV(const Ref<FileAsset>& asset, bool merge);

    // The simple form: a line "key = text" each, for one language that bears the asset's name. Lines that begin with
    // // are comments. Its texts, and those of Set, serve where the table has none.
    static void load(const Ref<FileAsset>& asset);
    static void set(const std::string& key, const std::string& value);

    static inline Event<> onLocalize; // another language, or other texts

    static void reset(); // forgets everything, for a new start
};

}
