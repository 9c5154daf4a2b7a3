// Until the quests of the story start their conversations themselves: plays those of the first day, each when its task
// opens, is paid or is built.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "story/dialogue/database/DialogueDatabase.h"

namespace game {

class FirstDay : public Scriptlet {
public:
    static constexpr int day = 1;
    static constexpr const char* placePref = "first_day_talk"; // the last one that was played

    float quietTime = 1; // seconds before a talk

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<FirstDay>&);

private:
    enum class Moment { Comes, IsNow, IsPast };
    struct Talk {
        std::string title;
        size_t quest;           // its place in the story
        std::string questState; // as scripts call it: "Active", "Success" or "FinalState"
    };

    void readStory();
    bool isQuiet() const;
    bool isPaid(size_t quest) const;
    bool isDone(size_t quest) const;
    Moment momentOf(const Talk& talk) const;
    const Talk* nextTalk();
    void play(const Talk& talk);

    std::vector<std::string> quests_; // in their order
    std::vector<Talk> talks_;
    size_t next_ = 0;
    double quietSince_ = 0;
};

}
