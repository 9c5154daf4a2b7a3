/*
 * Joins the story databases of the loaded bundles into one master database and mirrors them into
 * the Lua tables. onCreate takes the bundles that are already there and then listens for later
 * ones. Both ways lead through mergeBundle to mergeDay, which turns away a database that it has
 * seen before.
 */
#include "story/dialogue/database/DialogueDatabaseController.h"

#include "core/ports/ILoadedBundles.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/Immortal.h"
#include "story/dialogue/DialogueLua.h"
#include "story/dialogue/database/DatabaseLua.h"

namespace game {

using parlivo::DialogueDatabase;

DESCRIBE(DialogueDatabaseController) { d.base<Scriptlet>(); }

void DialogueDatabaseController::onCreate() {
    Singleton::onCreate();
    if (!node()->get<Immortal>()) node()->add<Immortal>();
    master_ = new DialogueDatabase;
    // The tables must exist before the first merge adds to them.
    if (!Script::table(DialogueLua::itemTable)) DialogueLua::initializeTables();
    for (auto& bundle : Bundle::all()) mergeBundle(bundle);
    if (auto bundles = D::i<ILoadedBundles>())
        bundles->bundleLoaded.add({this, &DialogueDatabaseController::mergeBundle});
}

void DialogueDatabaseController::mergeBundle(const Ref<Bundle>& bundle) {
    if (!bundle) return;
    for (auto& asset : bundle->pack()->assets())
        if (auto* type = Type::find(asset.type); type && type->isA(Type::of<DialogueDatabase>()))
            if (auto day = bundle->load<DialogueDatabase>(asset.path)) mergeDay(day);
}

// Fills the new tables from the joined database, since mergeDay would turn away the days that it
// already knows.
void DialogueDatabaseController::resetLua() {
    DialogueLua::initializeTables();
    DatabaseLua::add(*master_);
}

// dayMerged comes last, so that listeners find the day both in the master and in Lua.
void DialogueDatabaseController::mergeDay(const Ref<DialogueDatabase>& day) {
    if (std::ranges::find(days_, day) != days_.end()) return;
    days_.push_back(day);
    day->deleteEmptyFields();
    master_->add(*day);
    DatabaseLua::add(*day);
    dayMerged.raise();
}

}
