// Brings the story into the game: content/story/day_1.talk and so on, life.talk with what people do and say on any day,
// events.talk with what live events have them talk about, and the texts of russian.tsv. Each script becomes a DialogueDatabase of its name; beside them lies what the quests change on
// the island, as StoryQuests.
#pragma once

#include "dialogue/script/DayBuilder.h"
#include "engine/assets/Importer.h"

namespace game {

class StoryImporter : public engine::Importer {
public:
    std::vector<std::string> endings() const override { return {".talk", "/russian.tsv"}; }
    // Nothing can be said of one alone.
    Result read(const std::string&, const std::string&) override { return {}; }
    void join(std::vector<File>& files, const Content& content) override;

    static void describe(Describe<StoryImporter>&);
};

}
