// Joins the databases of all days to the one that conversations, quests and scripts read.
//
//   auto conversation = DialogueDatabaseController::instance()->masterDatabase()->getConversation("dear_nora");
//
// All that ship are there from the beginning. Those of a bundle join when it is opened; nobody waits for them. Where a day is
// missing, the next one follows the one before.
#pragma once

#include "core/registry/Singleton.h"
#include "dialogue/database/DialogueDatabase.h"
#include "engine/assets/Bundle.h"

namespace game {

class DialogueDatabaseController : public Singleton<DialogueDatabaseController> {
public:
    Ref<parlivo::DialogueDatabase> masterDatabase() const { return master_; }
    void mergeDay(const Ref<parlivo::DialogueDatabase>& day); // one that is there already stays as it is
    Event<> dayMerged;
    void resetLua(); // the tables of scripts, as at the very beginning of the story

    void onCreate() override;
    static void describe(Describe<DialogueDatabaseController>&);

private:
    void mergeBundle(const Ref<Bundle>& bundle);
    void linkQuests(const parlivo::DialogueDatabase& day) const;
    std::shared_ptr<parlivo::Quest> lastQuestBefore(int day) const;

    Ref<parlivo::DialogueDatabase> master_;
    std::vector<Ref<parlivo::DialogueDatabase>> days_;
};

}
