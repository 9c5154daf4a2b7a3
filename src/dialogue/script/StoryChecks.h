// Finds what shows only when all scripts are seen together, beside the rest of the content: names used twice, what is
// named and isn't there, quests that never begin or can't be paid, texts without their translation.
#pragma once

#include "dialogue/script/DayBuilder.h"
#include "engine/assets/Importer.h"

namespace game {

class StoryChecks {
public:
    using Problems = std::vector<StoryScript::Problem>;
    struct Day {
        StoryScript script;
        Problems* problems; // of its file
    };
    struct Translation {
        std::string text;
        int row;
    };
    using Table = std::map<std::string, Translation>; // by key

    explicit StoryChecks(std::vector<Day>& days) : days_(days) {}

    void checkNames();
    void checkMentions(const engine::Importer::Content& content);
    // Once each quest knows which one it follows.
    void checkQuests(const engine::Importer::Content& content);
    void checkTable(const Table& table, Problems& problems); // `problems`: of the table's file
    void checkLengths(const Table& table, Problems& problems);

private:
    struct Text {
        std::string key, text;
        Day* day;
        int row;
        size_t longest; // letters; 0: any length
    };
    std::vector<Text> texts();
    std::vector<std::string> names(bool ofQuests) const;
    void checkAssets(const engine::Importer::Content& content);
    void checkMoves(const engine::Importer::Content& content);

    std::vector<Day>& days_;
};

}
