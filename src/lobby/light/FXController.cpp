/*
 * Holds one number, the progress from day (0) to night (1), and blends light, tints, water and
 * ground from it. At the start it shows a first guess, waits for the field, decides anew and then,
 * if it follows the clock, looks again every five seconds. The clock as well as setDay() and
 * setNight() go through change(), which lets only the newest transition run. pass() moves the
 * progress frame by frame and only at the end updates isDay_ and the stored preference and raises
 * the event.
 */
#include "lobby/light/FXController.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/StoryQuests.h"
#include "dialogue/database/UserDataBinder.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Maths.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "lobby/camera/LobbyMapController.h"
#include "lobby/light/NightPicture.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(FXController::MaterialColorSettings) {
    d.field("material", &FXController::MaterialColorSettings::material);
    d.field("materialLink", &FXController::MaterialColorSettings::materialLink);
    d.field("colorPropertyName", &FXController::MaterialColorSettings::colorPropertyName);
    d.field("dayColor", &FXController::MaterialColorSettings::dayColor);
    d.field("nightColor", &FXController::MaterialColorSettings::nightColor);
}

DESCRIBE(FXController) {
    d.base<Scriptlet>().implements<IDayTime>();
    d.field("giAmbientLightDay", &FXController::giAmbientLightDay);
    d.field("giAmbientLightNight", &FXController::giAmbientLightNight);
    d.field("objectsDayTint", &FXController::objectsDayTint);
    d.field("objectsNightTint", &FXController::objectsNightTint);
    d.field("groundDayTint", &FXController::groundDayTint);
    d.field("groundNightTint", &FXController::groundNightTint);
    d.field("waterDayTint", &FXController::waterDayTint);
    d.field("waterNightTint", &FXController::waterNightTint);
    d.field("waterDayGloss", &FXController::waterDayGloss);
    d.field("waterNightGloss", &FXController::waterNightGloss);
    d.field("waterDaySpec", &FXController::waterDaySpec);
    d.field("waterNightSpec", &FXController::waterNightSpec);
    d.field("desatureDay", &FXController::desatureDay);
    d.field("desatureNight", &FXController::desatureNight);
    d.field("materials", &FXController::materials);
    d.field("lightSource", &FXController::lightSource);
    d.field("lightDayColor", &FXController::lightDayColor);
    d.field("lightNightColor", &FXController::lightNightColor);
    d.field("lightDayIntensity", &FXController::lightDayIntensity);
    d.field("lightNightIntensity", &FXController::lightNightIntensity);
    d.field("followsClock", &FXController::followsClock);
    d.field("dusk", &FXController::dusk);
}

namespace {

// While one of these is played the day depends on what came before it.
constexpr const char* nightOnActive[] = {"2_location_start_clone_0", "start_new_day3", "start_new_day4",
                                         "start_new_day5",           "start_new_day6", "start_new_day8",
                                         "start_new_day9",           "start_new_day10"};

// No later one has begun.
bool isFirstDayOfStory() {
    auto entities = D::i<AbstractGEManager>();
    // Without the entity manager the answer is no. One quest of a location above 1 whose state is
    // above 0 is enough to end the first day.
    return entities &&
           std::ranges::none_of(entities->getModelManager()->getModels<QuestModel>(), [](auto& quest) {
               auto data = quest->questUserData();
               return quest->location > 1 && data && data->state.value() > 0;
           });
}

bool isDayByClock() {
    using namespace std::chrono;
    DateTime now = DateTimeProvider::now();
    // Taking off the whole days leaves the time of day: 19:59 is day, 20:00 is night, and 7:00 is
    // day again.
    auto time = now - floor<days>(now);
    return time >= 7h && time < 20h;
}

}

void FXController::onCreate() { SceneComponentProvider::registerComponent<IDayTime>(this); }

void FXController::onStart() { startSteplet(start()); }

void FXController::onDestroy() { setDayTime(0); } // the materials are those of other scenes, too

// The first source that has something to say decides: an active quest from the list above, then
// what the story told, then the clock, and last the stored variable. While a listed quest is
// active, it is day if rideCatamaran isn't Abandoned or start_new_day7 is.
bool FXController::shouldBeDay() {
    for (auto quest : nightOnActive)
        if (QuestLog::getQuestState(quest) == QuestState::Active)
            return QuestLog::getQuestState("rideCatamaran") != QuestState::Abandoned ||
                   QuestLog::getQuestState("start_new_day7") == QuestState::Abandoned;
    std::string told = DialogueLua::getVariable(toldVariableName);
    auto story = StoryQuests::instance();
    // An empty list counts as a story that is over, which also keeps back() from being called on
    // it.
    bool isStoryOver =
        story->quests.empty() || QuestLog::getQuestState(story->quests.back().name) == QuestState::Abandoned;
    // Once set, this stays: if the last quest ends while the player is here, the clock doesn't
    // take over in the middle of the visit.
    followsStory_ |= !told.empty() && !isStoryOver;
    // Each word but "day" means night here, even an empty one.
    if (followsStory_) return told == "day";
    // On the first day of a story that isn't over it is day at each hour, even at 23:00.
    if (followsClock) return (!isStoryOver && isFirstDayOfStory()) || isDayByClock();
    Lua::Result stored = DialogueLua::findVariable(dayVariableName);
    // A variable that was never set means day.
    return stored.isNil() || stored.asBool();
}

Steplet FXController::start() {
    isDay_ = shouldBeDay(); // as far as it is known: the island is soon seen
    setDayTime(isDay_ ? 0 : 1);
    if (auto field = S::di<IsoFieldController>())
        while (!field->isInitialized()) co_yield nullptr;
    // The first shouldBeDay() may have set this flag from what was known too early, and that
    // function never clears it.
    followsStory_ = false; // now all is known
    bool isDay = shouldBeDay();
    DialogueLua::setVariable(dayVariableName, isDay);
    // With 0 seconds pass() jumps to its goal but still stores the result and raises the event, so
    // listeners hear of the day time even if the first guess was right.
    follow(isDay, 0);
    while (followsClock) {
        co_yield Seconds{5};
        // Only a change of the answer itself starts a transition. A night made by setNight() at
        // noon therefore stays, as the answer was day before and is day still.
        bool before = std::exchange(isDay, shouldBeDay());
        // While a change runs its goal counts, otherwise the state that was reached. If the goal
        // is 1 when the answer turns to night, both sides are false, and the running change is
        // left to finish.
        bool isOnTheWay = goal_ ? (*goal_ == 0) == isDay : isDay_ == isDay; // a script has begun it
        if (isDay != before && !isOnTheWay) follow(isDay, dusk);
    }
}

void FXController::change(float goal, double seconds) {
    stopSteplet(change_);
    // The new goal is in place before the event of the old one is raised. That event comes
    // although its change never ended, so a listener that asks isDay() gets the state from before
    // it.
    if (auto cutOff = std::exchange(goal_, goal)) tell(*cutOff);
    change_ = startSteplet(pass(goal, seconds));
}

Steplet FXController::pass(float goal, double seconds) {
    // Starting from the present progress avoids a jump: a dusk stopped at 0.4 goes back from 0.4
    // to 0, and takes the full time for it.
    float from = progress_;
    // With 0 seconds the loop is skipped, and with it the division. Of 20 seconds, 5 are a quarter
    // of the way.
    for (double time = 0; time < seconds; time += Time::delta()) {
        setDayTime(lerp(from, goal, float(time / seconds)));
        co_yield nullptr;
    }
    // The loop ends before its share reaches 1, so the exact goal is set here.
    setDayTime(goal);
    // This and isDay_ must be settled before tell(): listeners then find the finished state, and a
    // change that one of them begins doesn't report this one as cut off.
    goal_.reset();
    isDay_ = goal == 0;
    // Only the presence of the key counts, since NightPicture asks has() and not for the value.
    if (isDay_)
        Prefs::remove(NightPicture::nightPref);
    else
        Prefs::setInt(NightPicture::nightPref, 1);
    Prefs::save();
    // During a conversation the change is requested from the story's binder. Otherwise the
    // variable is written directly, but only by a controller that follows the clock; without it
    // the variable stays as it is.
    if (auto story = D::i<UserDataBinder>(); story && DialogueManager::isConversationActive())
        story->requestLuaVariableChange(dayVariableName, isDay_);
    else if (followsClock)
        DialogueLua::setVariable(dayVariableName, isDay_);
    tell(goal);
}

// Changes only what is seen: isDay_, the goal and the events are untouched. A running change
// overwrites this in its next step, as it counts from its own starting value.
void FXController::setDayTime(float progress) {
    progress_ = std::clamp(progress, 0.f, 1.f);
    auto now = [this](auto day, auto night) { return lerp(day, night, progress_); };

    Scenes::ambient = now(giAmbientLightDay, giAmbientLightNight);
    for (MaterialColorSettings& settings : materials) {
        auto material = settings.material;
        // The linked material is looked up at each call and not kept, so it joins in as soon as
        // its bundle is there.
        if (!material && settings.materialLink.requiredBundleExists())
            material = settings.materialLink.asset<Material>();
        if (material)
            material->setColour(settings.colorPropertyName, now(settings.dayColor, settings.nightColor));
    }
    if (lightSource) {
        lightSource->colour = now(lightDayColor, lightNightColor);
        lightSource->intensity = now(lightDayIntensity, lightNightIntensity);
    }
    for (auto& container : disablingObjects_)
        if (container) container->setDayTime(progress_);
    for (auto& material : runtimeMaterials_)
        if (material) material->colour = now(objectsDayTint, objectsNightTint);
    if (auto map = S::di<LobbyMapController>()) {
        map->setWater(now(waterDayTint, waterNightTint), now(waterDayGloss, waterNightGloss),
                      now(waterDaySpec, waterNightSpec));
        map->setGround(now(groundDayTint, groundNightTint), now(desatureDay, desatureNight));
        map->setSimpleGround(now(groundDayTint, groundNightTint));
    }
}

void FXController::registerDisablingObject(Ref<DisablingObjectsContainer> container) {
    if (!container) return;
    // Set at once, because without a running change the next setDayTime() may be far off.
    container->setDayTime(progress_);
    disablingObjects_.push_back(std::move(container));
}

void FXController::unregisterDisablingObject(Ref<DisablingObjectsContainer> container) {
    // References that have become empty are swept out on the way.
    std::erase_if(disablingObjects_, [&](auto& known) { return !known || known == container; });
}

void FXController::registerRuntimeMaterial(Ref<Material> material) {
    // The material must exist. It gets the tint of the moment here, for the same reason as the
    // containers do.
    material->colour = lerp(objectsDayTint, objectsNightTint, progress_);
    runtimeMaterials_.push_back(std::move(material));
}

void FXController::unregisterRuntimeMaterial(Ref<Material> material) {
    std::erase(runtimeMaterials_, material);
}

}
