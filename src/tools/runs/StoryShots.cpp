/*
 * Turns events of the story into pictures that are taken a little later. Quest states, finished
 * builds, spoken lines and postcards each call plan(), which puts a file name and a time into
 * due_. step() runs once a frame, takes what has come due and tells the engine whether to draw at
 * all.
 */
#include "tools/runs/StoryShots.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/running/ParlivoController.h"
#include "engine/Engine.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lobby/objects/AbstractIsoStaticObject.h"
#include "lobby/objects/IsoFieldController.h"
#include "quests/commands/PopupCommands.h"

#include <filesystem>

namespace game {

StoryShots::StoryShots(std::string folder, StoryWatch& watch) : folder_(std::move(folder)) {
    constexpr double appearing = 0.7; // seconds; then somebody speaks
    watch.built.add([this](const std::string& thing) {
        auto object =
            S::di<IsoFieldController>()->getIsoFieldObjectByName(thing).as<AbstractIsoStaticObject>();
        // A part of a group has another object as its top parent and is left out. A name that
        // leads to no such object still gets its picture.
        bool isPart = object && object->topParent() != object; // its group has a picture
        if (!isPart) plan(thing + "_built", appearing);
    });
    std::filesystem::create_directories(folder_);
    QuestLog::stateSet.add(questListener_);
}
// The listener holds this object's address, so it must not stay in the shared event.
StoryShots::~StoryShots() { QuestLog::stateSet.remove(questListener_); }

void StoryShots::listen() {
    auto talks = ParlivoController::instance();
    // Without a controller yet, step() tries again next frame.
    if (!talks) return;
    isListening_ = true;
    talks->entrySpokenEvent.add([this](const std::shared_ptr<Subtitle>& line) {
        std::string picture = parlivo::Field::lookupValue(line->dialogueEntry->fields, "Picture");
        if (!picture.empty()) plan(picture, 1);
    });
}

void StoryShots::onQuest(const std::string& name, QuestState state) {
    constexpr double untilQuiet = 0.8; // seconds
    if (state == QuestState::Active) {
        auto quest = D::i<AbstractGEManager>()->getModelManager()->getModel<QuestModel>(name);
        // The fifth quest to begin, on day 2, gives "day_2_05_" and its name.
        quest_ = Text::format("day_{0}_{1:00}_{2}", quest->location, ++quests_, name);
    }
    if (state == QuestState::ReadyToBeAbandoned) plan("end", untilQuiet);
}

void StoryShots::plan(const std::string& what, double delay) {
    // The name is made now, not when the picture is taken, so it keeps the quest and number of
    // this moment even if another quest begins meanwhile.
    due_.push_back(
        {Time::real() + delay, Text::format("{0}/{1}_{2}_{3}.png", folder_, quest_, ++shots_, what)});
}

// Only what is looked at is drawn, and what the story itself takes a picture of.
void StoryShots::step(Engine& engine) {
    if (!isListening_) listen();
    bool isPostcard = bool(Scenes::find<SequencerCommandLocationFinishPopup>());
    // Planned on the first frame of a postcard only; wasPostcard_ falls back once it is gone,
    // ready for the next.
    if (isPostcard && !std::exchange(wasPostcard_, true)) plan("postcard", 3);
    wasPostcard_ = isPostcard;
    constexpr double ahead = 0.1; // seconds; some things are drawn over several frames
    bool isNear = isPostcard;
    // A picture due at 10.7 has the drawing switched on after 10.6, and is taken and dropped at
    // the first step from 10.7 on.
    std::erase_if(due_, [&](const Shot& shot) {
        isNear |= shot.at - Time::real() < ahead;
        if (shot.at > Time::real()) return false;
        engine.screenshot(shot.file);
        return true;
    });
    engine.setDrawn(isNear);
}

}
