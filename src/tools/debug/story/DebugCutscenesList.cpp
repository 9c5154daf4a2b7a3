/*
 * Shows conversations, characters and animations as lists of buttons and acts on the one pressed.
 * A conversation first has changes applied to the player's data and is then begun by an act of the
 * tool hand; a character is enabled if need be and fills the animation list. Between show and hide
 * the tool gathers state that isn't its own: a camera lock, a pause, enabled characters and
 * spawned tiles. hide gives all of that back, so new state of this kind has to be undone there
 * too.
 */
#include "tools/debug/story/DebugCutscenesList.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "data/sync/ModificationInfo.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/draw/IsoWorld.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/Scenes.h"
#include "lobby/camera/CameraController.h"
#include "lobby/characters/IsoAliveRig.h"
#include "lobby/life/IsoAlivesContainer.h"
#include "lobby/objects/IsoFieldController.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugCutscenesList) {
    using T = DebugCutscenesList;
    d.base<BaseDebugTool>();
    d.field("content", &T::content);
    d.field("characterContent", &T::characterContent);
    d.field("animationContent", &T::animationContent);
    d.field("contentPanel", &T::contentPanel);
    d.field("findCutscene", &T::findCutscene);
    d.field("hideButton", &T::hideButton);
    d.field("pauseButton", &T::pauseButton);
    d.field("currentAnimation", &T::currentAnimation);
    d.field("cameraPosition", &T::cameraPosition);
    d.field("tileBlueprint", &T::tileBlueprint);
    d.call("Hide", &T::hide);
    d.call("HideContentPanel", &T::hideContentPanel);
    d.call("StopCutScene", &T::stopCutScene);
    d.call("PauseCutScene", &T::pauseCutScene);
    d.call("ShowMap", &T::showMap);
}
DESCRIBE(CutscenesListActivator) {
    d.base<BaseDebugTool>();
    d.field("listContainer", &CutscenesListActivator::listContainer);
    d.call("ActivateCutScenesList", &CutscenesListActivator::activateCutScenesList);
}

static Ref<parlivo::DialogueDatabase> story() {
    return DialogueDatabaseController::instance()->masterDatabase();
}

// A plain substring search that heeds upper and lower case. An empty filter is found in every
// title and so gives the full list.
std::vector<std::string> DebugCutscenesList::getObjectNames(const std::string& filter) {
    std::vector<std::string> titles;
    for (auto& talk : story()->conversations)
        if (talk->title.find(filter) != talk->title.npos) titles.push_back(talk->title);
    return titles;
}

void DebugCutscenesList::show() {
    if (node()->isActive()) return;
    node()->setActive(true);
    // show can run many times in the life of the object. Without the removal each run would add
    // one more listener.
    findCutscene->onChange.remove({this, &DebugCutscenesList::onCutsceneValueChange});
    findCutscene->onChange.add({this, &DebugCutscenesList::onCutsceneValueChange});
    openLists(true);
    onCutsceneValueChange();
    std::vector<std::string> people;
    if (auto all = D::i<IsoAlivesContainer>())
        for (auto& person : all->alives()) people.push_back(person->name);
    characterContent->show(people, {this, &DebugCutscenesList::onCharacterClick});
}

void DebugCutscenesList::hide() {
    if (!node()->isActive()) return;
    // pauseCutScene is a toggle, so it may be called here only while paused. It also sets the
    // button's text back.
    if (isPaused_) pauseCutScene();
    camera_ = {};
    for (auto& person : std::exchange(summonedCharacters_, {}))
        if (person) person->disableCharacter({});
    for (auto& tile : std::exchange(tiles_, {})) destroy(tile);
    // Clearing isSpawned_ makes the next showMap create the tiles again, as those of this session
    // have just been destroyed.
    isSpawned_ = isActive_ = false;
    node()->setActive(false);
}

void DebugCutscenesList::onDestroy() {
    // The DialogueManager may be gone before this object when a scene ends, hence the test. The
    // pause must not outlive the tool that set it.
    if (isPaused_ && DialogueManager::instance()) DialogueManager::unpause();
    for (auto& tile : tiles_) destroy(tile);
}

void DebugCutscenesList::openLists(bool areOpen) {
    contentPanel->setActive(areOpen);
    if (hideButton) hideButton->text = areOpen ? "Hide" : "Show";
    auto camera = areOpen ? S::di<CameraController>() : nullptr;
    // Closing the panel assigns an empty lock, which replaces the held one and so frees the
    // camera. The same empty lock is used when there is no camera controller.
    camera_ = camera ? camera->forbidCameraControl() : Lock();
}

void DebugCutscenesList::hideContentPanel() { openLists(!contentPanel->isActive()); }

void DebugCutscenesList::onCutsceneValueChange() {
    content->show(getObjectNames(findCutscene->text()), {this, &DebugCutscenesList::onConversationClick},
                  captionOf);
}

std::string DebugCutscenesList::captionOf(const std::string& title) {
    // The titles come from the database's own list, so the conversation is not tested for null.
    const std::string& quest = story()->getConversation(title)->questName;
    // The title "Intro" of the quest "Bridge" is shown as "Intro" with "(Bridge)" on a second
    // line.
    return quest.empty() ? title : title + "\n(" + quest + ")";
}

void DebugCutscenesList::onConversationClick(const std::string& title) {
    auto talk = story()->getConversation(title);
    auto quest = talk ? story()->getQuest(talk->questName) : nullptr;
    // A talk without a quest is not begun from here; the click ends with this line in the console.
    if (!quest) return DebugConsole::log("No quest has the talk " + title + "; the act \"talk\" begins it.");
    if (auto* description = parlivo::Field::lookup(quest->fields, "Description-ru")) {
        DebugConsole::log(description->value);
        // The file is optional. Without it the talk begins with the player's data as it stands.
        auto changes = Files::read(Device::shippedFolder() / modFile);
        if (changes)
            Player::data()->applyUDModifications(readModFile(*changes, description->value),
                                                 {.mayWait = false});
    }
    // Closes the panel, and with it frees the camera, before the talk is asked for.
    openLists(false);
    findCutscene->setText(title);
    ToolHand::doActs("talk " + ToolHand::quoted(title));
}

UDModifications DebugCutscenesList::readModFile(const std::string& text, const std::string& description) {
    // The changes add up from the top. For the lines {A}, "First", {B}, "Second", {C} and the
    // description "Second", the result is A and B: the heading "First" doesn't match and is passed
    // over, and "Second" ends the reading. When no heading matches, the changes of the whole file
    // are returned.
    UDModifications changes;
    for (auto& line : Text::split(text, "\n")) {
        // A line with a brace counts as a change even if it contains the description, so text
        // inside a change can't end the reading.
        bool isChange = line.find('{') != line.npos;
        if (!isChange && line.find(description) != line.npos) break;
        if (!isChange) continue;
        try {
            if (auto change = ModificationInfo(JSONNode::parse(line)).toUDModification())
                changes.push_back(change);
        } catch (const std::exception& error) {
            // A line that can't be read is logged and left out, and the lines after it still
            // count.
            DebugConsole::log(error);
        }
    }
    return changes;
}

void DebugCutscenesList::onCharacterClick(const std::string& name) {
    auto& people = D::i<IsoAlivesContainer>()->alives();
    auto person = std::ranges::find(people, name, [](auto& one) { return one->name; });
    // The buttons were made when the tool was shown, and the person may have left the container
    // since.
    if (person == people.end()) return;
    if (!(*person)->isCharacterEnabled()) {
        ToolHand::tell("stage EnableCharacter(" + name + ")");
        (*person)->enableCharacter({});
        // Just those enabled here are remembered, so hide leaves alone the characters that were
        // already on the scene.
        summonedCharacters_.push_back(*person);
    }
    fillAnimationsList(**person);
}

// Goes down through nested states and puts the names of the outer ones in front, with dots: a
// state "Walk" inside "Move" becomes "Move.Walk". A state is listed if it has no inner states and
// has a clip or a length above 0.
static void collect(const std::vector<Controller::State>& states, const std::string& group,
                    std::vector<std::string>& names) {
    for (auto& state : states) {
        if (state.states.empty() && (state.clip || state.seconds > 0)) names.push_back(group + state.name);
        collect(state.states, group + state.name + ".", names);
    }
}

void DebugCutscenesList::fillAnimationsList(const IsoAlive& character) {
    auto rig = character.currentAnimRig();
    std::vector<std::string> names;
    auto controller = rig && rig->animator ? rig->animator->controller() : nullptr;
    if (controller)
        for (auto& layer : controller->layers) collect(layer.states, "", names);
    // The callback runs long after this call, so it keeps the rig and a copy of the name instead
    // of the reference to the character.
    animationContent->show(
        names, {this, [this, rig, who = character.name](const std::string& name) {
                    if (!rig || !rig->animator) return;
                    if (currentAnimation) currentAnimation->text = name;
                    openLists(false);
                    // tell goes along with an action that is carried out here, by the play call
                    // below. Where doActs is used, as for "talk", the act itself does the work.
                    ToolHand::tell("stage " +
                                   ToolHand::quoted(Text::format("AnimatorPlayWait({0},{1})", name, who)));
                    rig->animator->play(name);
                }});
}

void DebugCutscenesList::stopCutScene() {
    ToolHand::tell("tool DebugCutscenesList StopCutScene");
    if (DialogueManager::isConversationActive()) DialogueManager::stopConversation();
}

void DebugCutscenesList::pauseCutScene() {
    ToolHand::tell("tool DebugCutscenesList PauseCutScene");
    isPaused_ = !isPaused_;
    if (pauseButton) pauseButton->text = isPaused_ ? "Unpause" : "Pause";
    isPaused_ ? DialogueManager::pause() : DialogueManager::unpause();
}

void DebugCutscenesList::showMap() {
    // Spawning starts once a session; later calls switch the tiles on and off. The flag flips
    // while tiles may still be coming: the loop below reaches those that exist, and spawnTiles
    // gives later ones the flag's value at that time.
    if (!std::exchange(isSpawned_, true)) startSteplet(spawnTiles());
    isActive_ = !isActive_;
    for (auto& tile : tiles_)
        if (tile) tile->setActive(isActive_);
    // This is a toggle too, so a press with the panel open closes it to show the map.
    hideContentPanel();
}

Steplet DebugCutscenesList::spawnTiles() {
    constexpr size_t ofFrame = 500;
    auto world = Scenes::find<IsoWorld>();
    auto field = S::di<IsoFieldController>();
    if (!world || !field || !tileBlueprint) co_return;
    for (int y = 0; y < field->tiles().height(); ++y)
        for (int x = 0; x < field->tiles().width(); ++x) {
            if (!field->tiles().has({x, y})) continue;
            // Half a tile is added on both axes to get the middle: tile 3,4 gives the point
            // 3.5,4.5, which is then turned into screen coordinates.
            Vec3 middle(world->toScreen({float(x) + 0.5f, float(y) + 0.5f, 0}), 0);
            auto tile = instantiateAt(tileBlueprint, middle);
            auto data = tile->get<TileDataContainer>();
            data->x = x;
            data->y = y;
            data->position = middle;
            if (auto text = tile->get<WorldText>()) text->text = Text::format("{0},{1}", x, y);
            tile->setActive(isActive_);
            tiles_.push_back(tile);
            // Spreads the work over frames, counting the tiles made and not the cells passed. 1200
            // tiles pause after the 500th and the 1000th, so they take three frames.
            if (tiles_.size() % ofFrame == 0) co_yield nullptr;
        }
}

void DebugCutscenesList::onFrame() {
    auto camera = S::di<CameraController>();
    if (!camera || !camera->playerCamera() || !cameraPosition) return;
    Vec3 place = camera->node()->position();
    cameraPosition->text =
        Text::format("{0}; x: {1}; y: {2}", camera->playerCamera()->size, place.x, place.y);
}

void CutscenesListActivator::activateCutScenesList() {
    activateTool({this, &CutscenesListActivator::showCutScenesList});
    // The action is completed at once, as the list stays open on its own until its hide is called.
    completeAction();
}
void CutscenesListActivator::showCutScenesList() {
    if (listContainer) listContainer->show();
}

}
