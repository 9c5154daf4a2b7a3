/*
 * Joins the databases of opened bundles into one master and turns what their fields say into links
 * between quests and conversations. A bundle goes through mergeBundle, which sorts its databases
 * by day, and then each database through mergeDay, which adds it, links its quests and hands it to
 * Lua. Links are looked up in the master, so a database has to be added before it is linked, and
 * the days before it should be there already. days_ remembers what was merged, so offering the
 * same one again changes nothing.
 */
#include "dialogue/database/DialogueDatabaseController.h"

#include "core/log/DebugConsole.h"
#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/Immortal.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DatabaseLua.h"
#include "dialogue/database/QuestLog.h"

namespace game {

using parlivo::DialogueDatabase;

DESCRIBE(DialogueDatabaseController) { d.base<Scriptlet>(); }

void DialogueDatabaseController::onCreate() {
    Singleton::onCreate();
    if (!node()->get<Immortal>()) node()->add<Immortal>();
    master_ = new DialogueDatabase;
    // Tables that already stand keep what they hold; they are made only when the item table is
    // absent.
    if (!Script::table(DialogueLua::itemTable)) DialogueLua::initializeTables();
    // Bundles that are open by now are merged here, and later ones through the event below.
    for (auto& bundle : Bundle::all()) mergeBundle(bundle);
    if (auto bundles = D::i<ILoadedBundles>())
        bundles->bundleLoaded.add({this, &DialogueDatabaseController::mergeBundle});
}

void DialogueDatabaseController::mergeBundle(const Ref<Bundle>& bundle) {
    if (!bundle) return;
    auto& type = Type::of<DialogueDatabase>();
    std::vector<Ref<DialogueDatabase>> days;
    for (auto& asset : bundle->pack()->assets())
        if (asset.type == type.name() || asset.type == type.fullName())
            if (auto day = bundle->load<DialogueDatabase>(asset.path)) days.push_back(day);
    // What a day's quests follow has to be there. Scripts without a day come last.
    std::ranges::stable_sort(days, {}, [](auto& day) {
        // Days whose first locations have the ids 3, 1 and none at all are merged as 1, 3, none.
        return day->locations.empty() ? std::numeric_limits<int>::max() : day->locations.front()->id;
    });
    for (auto& day : days) mergeDay(day);
}

void DialogueDatabaseController::resetLua() {
    // The tables have to be set up first, as the next call fills them again from all merged days.
    DialogueLua::initializeTables();
    DatabaseLua::add(*master_);
}

void DialogueDatabaseController::mergeDay(const Ref<DialogueDatabase>& day) {
    if (std::ranges::find(days_, day) != days_.end()) return;
    days_.push_back(day);
    day->deleteEmptyFields();
    master_->add(*day);
    linkQuests(*day);
    DatabaseLua::add(*day);
    dayMerged.raise();
}

std::shared_ptr<parlivo::Quest> DialogueDatabaseController::lastQuestBefore(int day) const {
    std::shared_ptr<parlivo::Quest> last;
    // With >= the later in the list wins among quests of the same day: for locations 1, 2, 2 and
    // day 4 it is the second quest of day 2. Null when nothing is earlier.
    for (auto& quest : master_->items)
        if (quest->location < day && (!last || quest->location >= last->location)) last = quest;
    return last;
}

// A conversation names its quest and the state in which it is played.
void DialogueDatabaseController::linkQuests(const DialogueDatabase& day) const {
    for (auto& quest : day.items) {
        quest->linkedConversations.clear();
        std::string after = parlivo::Field::lookupValue(quest->fields, "After");
        auto previous = master_->getQuest(after);
        // An empty "After" is no error: such a quest just gets no transition. A name that isn't
        // found falls back to the last quest of an earlier day, so the chain goes on.
        if (!previous && !after.empty()) {
            DebugConsole::log(quest->name + " follows " + after + ", which is missing", LogType::Error);
            previous = lastQuestBefore(quest->location);
        }
        if (!previous) continue;
        Transition transition;
        transition.src = previous->name;
        transition.dst = quest->name;
        previous->addOutTransition(transition);
    }
    // This runs after the loop above, which empties the lists of this day's quests. A conversation
    // without a known quest is passed over.
    for (auto& conversation : day.conversations) {
        auto quest = conversation->questName.empty() ? nullptr : master_->getQuest(conversation->questName);
        if (!quest) continue;
        auto link = std::make_shared<ConversationLink>();
        link->conversationId = conversation->title;
        link->linkedTo = quest->name;
        link->questState =
            QuestLog::stringToState(parlivo::Field::lookupValue(conversation->fields, "Quest State"));
        quest->linkedConversations.push_back(link);
    }
}

}
