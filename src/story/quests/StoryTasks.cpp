#include "story/quests/StoryTasks.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/flow/camera/CameraController.h"
#include "lobby/world/fog/FogOfWarManager.h"
#include "lobby/world/objects/IsoFieldController.h"
#include "lobby/world/select/SelectUIChangeTutorial.h"
#include "lobby/world/states/IImageSelectUI.h"
#include "presentation/popups/PlayerWallet.h"
#include "story/dialogue/Events.h"
#include "story/quests/PaidStars.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(StoryTasks) {
    d.base<Scriptlet>().implements<IQuestLog>();
    d.field("celebration", &StoryTasks::celebration);
}

void StoryTasks::onCreate() {
    story_ = StoryQuests::instance();
    SceneComponentProvider::registerComponent<StoryTasks>(this);
    ComponentProvider::registerComponent<IQuestLog>(this);
}

std::shared_ptr<QuestModel> StoryTasks::modelOf(const std::string& questName) {
    auto manager = D::i<AbstractGEManager>();
    return manager ? manager->getModelManager()->getModel<QuestModel>(questName) : nullptr;
}

QuestState StoryTasks::getQuestState(const std::string& questName) const {
    auto model = modelOf(questName);
    return model && model->questUserData() ? model->questUserData()->questState() : QuestState::Unassigned;
}

std::optional<int> StoryTasks::sortingNum(const std::string& questName) const {
    auto model = modelOf(questName);
    return model ? std::optional(model->sortingNum) : std::nullopt;
}

int StoryTasks::codeOf(const Quest& quest) {
    auto model = modelOf(quest.name);
    return model && model->questUserData() ? model->questUserData()->state.value() : 0;
}

void StoryTasks::setCode(const Quest& quest, int code, UDModifications changes) {
    auto& quests = *modelOf(quest.name)->questUserData();
    QuestState before = quests.questState();
    changes.push_back(UDModification::createUDModification<QuestModel>(
        quest.name, QuestModelUserData::stateFieldName, {.value = code}));
    PlayerWallet::apply(changes);
    notify(QuestStateChanged{
        .questName = quest.name, .questState = quests.questState(), .prevQuestState = before});
}

int StoryTasks::indexOfCurrent() const {
    auto& quests = story_->quests;
    auto current = std::ranges::find_if(
        quests, [](auto& quest) { return codeOf(quest) < QuestModelUserData::ABANDONED_STATE_IND; });
    return int(current - quests.begin());
}

const StoryTasks::Quest* StoryTasks::current() const {
    size_t index = size_t(indexOfCurrent());
    return index < story_->quests.size() ? &story_->quests[index] : nullptr;
}

const StoryTasks::Quest* StoryTasks::after() const {
    size_t index = size_t(indexOfCurrent()) + 1;
    return index < story_->quests.size() ? &story_->quests[index] : nullptr;
}

const StoryTasks::Quest* StoryTasks::before() const {
    int index = indexOfCurrent();
    return index > 0 ? &story_->quests[size_t(index) - 1] : nullptr;
}

bool StoryTasks::isPaid() const {
    auto* quest = current();
    return quest && codeOf(*quest) >= QuestModelUserData::SUCCESS_STATE_IND;
}

bool StoryTasks::canPay() const {
    auto stars = PlayerWallet::of(PlayerWallet::starResource);
    return current() && !isPaid() && stars && stars->value() >= current()->stars;
}

Ref<AbstractIsoStaticObject> StoryTasks::thing() const {
    auto field = S::di<IsoFieldController>();
    if (!field || !current()) return {};
    return field->getIsoFieldObjectByName(current()->thing).as<AbstractIsoStaticObject>();
}

bool StoryTasks::doIt() {
    if (!canPay()) return false;
    const Quest& quest = *current();
    auto stars = PlayerWallet::of(PlayerWallet::starResource);
    setCode(quest, QuestModelUserData::SUCCESS_STATE_IND, stars->createModificationByValue(-quest.stars));
    return true;
}

// With a choice any look will do: the player may have changed it since.
bool StoryTasks::stands(const Quest& quest) const {
    auto object = thing();
    auto* state = object ? object->currentStateSilent() : nullptr;
    return state && (quest.choice ? state->isSelectableByPlayer : state->name == quest.state);
}

void StoryTasks::onFrame() {
    auto field = S::di<IsoFieldController>();
    if (isFinishing_ || !field || !field->isInitialized() || !isPaid()) return;
    const Quest& quest = *current();
    auto object = thing();
    if (stands(quest)) {
        isFinishing_ = true;
        startSteplet(finish(quest));
    } else if (object && object->buildingStateInd() >= 0) {
        begun_ = &quest;
        if (codeOf(quest) < QuestModelUserData::BUILDING_IN_PROCESS_STATE_IND)
            setCode(quest, QuestModelUserData::BUILDING_IN_PROCESS_STATE_IND);
    } else if (begun_ != &quest) {
        begun_ = &quest;
        PlayerWallet::whenSaved({this, [this, &quest] {
                                     if (S::di<StoryTasks>().get() == this && current() == &quest)
                                         begin(quest);
                                 }});
    }
}

void StoryTasks::begin(const Quest& quest) {
    using Flags = ImageSelectionFlags;
    auto object = thing();
    if (!object) return;
    if (auto panel = S::di<IImageSelectUI>(); panel && quest.choice) {
        bool isFirst = std::ranges::find_if(story_->quests, &Quest::choice)->name == quest.name;
        return panel->show(quest.thing,
                           Flags::isSequence | Flags::freeSelection | Flags::build |
                               (isFirst ? int(Flags::showTutorial) : 0),
                           {});
    }
    Action<> build = {this, [this, object, &quest] {
                          if (current() != &quest) return; // another device has done it meanwhile
                          S::di<IsoFieldController>()->buildIsoStaticState(object, quest.state, -1, {});
                      }};
    Action<> pay = {this, [object, build, stars = quest.stars] {
                        auto flight = S::di<PaidStars>();
                        flight ? flight->fly(stars, object->focusTransform()->position(), build) : build();
                    }};
    auto camera = S::di<CameraController>();
    auto target = object->focusTransform();
    CameraFocus focus{.offset = intoSight(*camera, target->position()), .time = 0.8f, .onFocused = pay};
    if (!camera->tryFocusOnObjectSmooth(target, focus)) pay();
}

// Only as far as it takes to see the thing well: the island stays in view.
Vec2 StoryTasks::intoSight(const CameraController& camera, Vec3 place) {
    constexpr float inner = 45; // percent of half the view
    Vec2 seen = (camera.playerCamera()->worldToViewport(place).xy() - Vec2(0.5f, 0.5f)) * 200;
    return {-std::clamp(seen.x, -inner, inner), -std::clamp(seen.y, -inner, inner)};
}

// When it has landed, faded in or grown.
Steplet StoryTasks::celebrate(Vec3 place) const {
    co_yield Seconds{0.8};
    AudioManager::instance()->soundController().play("AcceptButtonClick");
    destroy(instantiateAt(celebration, place), 3);
}

Steplet StoryTasks::finish(const Quest& quest) {
    if (celebration && begun_ == &quest && !quest.choice)
        startSteplet(celebrate(thing()->focusTransform()->position()));
    auto field = S::di<IsoFieldController>();
    if (!quest.alsoThing.empty()) {
        auto also = field->getIsoFieldObjectByName(quest.alsoThing).as<AbstractIsoStaticObject>();
        if (also && also->currentStateSilent()->name != quest.alsoState)
            field->buildIsoStaticState(also, quest.alsoState, -1, {});
    }
    if (auto fogs = S::di<FogOfWarManager>(); fogs && !quest.fog.empty()) {
        constexpr float fadeTime = 2;
        fogs->disableFogByName(quest.fog, fadeTime);
        co_yield Seconds{fadeTime};
    }
    setCode(quest, QuestModelUserData::ABANDONED_STATE_IND);
    isFinishing_ = false;
    auto lesson = S::di<SelectUIChangeTutorial>();
    if (quest.choice && lesson && lesson->canBeShown()) lesson->startTutorial();
}

}
