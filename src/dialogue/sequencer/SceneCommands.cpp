/*
 * Carries out scene commands that are over at once: it sets animators, plays sounds, moves, turns
 * and switches nodes, and sends them messages. run() finds the handler in a table and gives it a
 * Call, which bundles the arguments with lookups that log a warning when they find nothing.
 * Handlers return nothing, so a failed one still counts as done, and run() answers 0 seconds. An
 * empty answer leaves the command to the Sequencer, which then creates an object for it.
 */
#include "dialogue/sequencer/SceneCommands.h"

#include "core/log/DebugConsole.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/AssetBundleManager.h"
#include "dialogue/sequencer/Sequencer.h"
#include "dialogue/sequencer/SequencerTools.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Scenes.h"
#include "ui/sound/AudioManager.h"

namespace game {

namespace {

// Holds references to what run() was given, so it mustn't outlive that call.
struct Call {
    Sequencer& sequencer;
    const std::string& name;
    const std::vector<std::string>& args;

    std::string text(size_t index, const std::string& otherwise = {}) const {
        return SequencerTools::getParameter(args, index, otherwise);
    }
    float number(size_t index, float otherwise) const {
        return SequencerTools::getParameterAsFloat(args, index, otherwise);
    }
    // A missing duration counts as 0 and so as instant; 0.0005 is below the threshold of 0.001
    // too, but 0.5 isn't.
    bool isInstant(size_t duration) const { return number(duration, 0) < Sequencer::instantThreshold; }

    Ref<SceneNode> subject(size_t index) const {
        auto found = SequencerTools::getSubject(text(index), sequencer.speaker(), sequencer.listener());
        if (!found) complain("subject");
        return found;
    }
    Ref<Animator> animator(size_t subjectIndex) const {
        auto node = subject(subjectIndex);
        auto found = node ? node->inChildren<Animator>() : nullptr;
        // A missing node was already reported by subject(), so this warns only when the node is
        // there but has no animator.
        if (node && !found) complain("animator");
        return found;
    }
    void complain(const std::string& what) const {
        DebugConsole::log("Parlivo: Sequencer: " + name + "() command: " + what + " is null.",
                          LogType::Warning);
    }
};

// "true", "false" or "flip".
bool switched(const std::string& word, bool now) {
    std::string text = Text::lower(word);
    // Any other word counts as true, also an empty one: SetActive(door) switches the door on.
    return text == "flip" ? !now : text != "false";
}

void setAnimatorBool(const Call& call) {
    if (auto animator = call.animator(2)) animator->setBool(call.text(0), switched(call.text(1), false));
}
void setAnimatorInt(const Call& call) {
    if (auto animator = call.animator(2))
        animator->setInt(call.text(0), SequencerTools::getParameterAs(call.args, 1, 1));
}
void setAnimatorFloat(const Call& call) {
    if (auto animator = call.animator(2)) animator->setFloat(call.text(0), call.number(1, 1));
}
void setAnimatorTrigger(const Call& call) {
    if (auto animator = call.animator(1)) animator->setTrigger(call.text(0));
}
void setAnimatorLayer(const Call& call) {
    if (auto animator = call.animator(2)) animator->setWeight(int(call.number(0, 1)), call.number(1, 1));
}
void playAnimator(const Call& call) {
    auto animator = call.animator(1);
    float fade = call.number(2, 0);
    int layer = SequencerTools::getParameterAs(call.args, 3, -1);
    if (animator)
        fade > 0 ? animator->crossFade(call.text(0), fade, layer) : animator->play(call.text(0), layer);
}

void setAnimatorController(const Call& call) {
    auto animator = call.animator(1);
    auto controller = AssetBundleManager::load<Controller>(call.text(0));
    if (!controller) return call.complain("controller");
    if (animator) animator->setController(controller);
}

void playAudio(const Call& call) {
    bool isMute = DialogueLua::findVariable("Mute").asBool();
    if (auto audio = AudioManager::instance(); audio && !isMute) audio->soundController().play(call.text(0));
}

void moveTo(const Call& call) {
    auto target = SequencerTools::findSpecifier(call.text(0));
    auto subject = call.subject(1);
    if (!target) return call.complain("target");
    // subject() has already warned about this one.
    if (!subject) return;
    subject->setPosition(target->position());
    subject->setRotation(target->rotation());
}

void lookAt(const Call& call) {
    auto look = [&](const Ref<SceneNode>& who, const Ref<SceneNode>& at) {
        if (!who || !at) return call.complain("subject");
        Vec3 point = at->position();
        // Aims at the looker's own height, so that it turns without tilting: for a looker at
        // height 1 and a target at 3, the point is put at 1. Only "allaxes" keeps the 3.
        if (Text::lower(call.text(3)) != "allaxes") point.y = who->position().y;
        who->lookAt(point);
    };
    auto speaker = call.sequencer.speaker(), listener = call.sequencer.listener();
    if (!call.text(0).empty())
        return look(call.subject(1), SequencerTools::getSubject(call.text(0), speaker, listener));
    // With no target named the two face each other; when either is missing, both calls warn.
    look(speaker, listener);
    look(listener, speaker);
}

void sendMessage(const Call& call) {
    std::string message = call.text(0);
    Value argument = call.text(1);
    if (call.text(2) == "everyone") {
        for (auto& root : Scenes::roots()) root->broadcast(message, argument);
    } else if (auto subject = call.subject(2)) {
        call.text(3) == "broadcast" ? subject->broadcast(message, argument)
                                    : subject->send(message, argument);
    }
}

void setActive(const Call& call) {
    auto node = SequencerTools::findSpecifier(call.text(0));
    if (!node) return call.complain("subject");
    node->setActive(switched(call.text(1), node->isActive()));
}

void setEnabled(const Call& call) {
    auto subject = call.subject(2);
    const Type* type = Type::find(call.text(0));
    if (!subject) return;
    if (!type) return call.complain("component");
    // Goes over a copy of the list, since switching a part may run code that changes the list.
    // With "flip" each part turns on its own state: one that is on goes off while its neighbour
    // that is off goes on.
    for (Scriptlet* part : std::vector(subject->parts()))
        if (Type::of(*part).isA(*type)) part->setEnabled(switched(call.text(1), part->isEnabled()));
}

}

std::optional<double> SceneCommands::run(Sequencer& sequencer, const std::string& name,
                                         const std::vector<std::string>& args) {
    struct Command {
        void (*run)(const Call&);
        int duration = -1; // which argument may let it take time
    };
    static const std::map<std::string_view, Command> commands{
        {"AnimatorController", {setAnimatorController}},
        {"AnimatorBool", {setAnimatorBool}},
        {"AnimatorInt", {setAnimatorInt}},
        {"AnimatorFloat", {setAnimatorFloat, 3}},
        {"AnimatorTrigger", {setAnimatorTrigger}},
        {"AnimatorLayer", {setAnimatorLayer, 3}},
        {"AnimatorPlay", {playAnimator}},
        {"Audio", {playAudio}},
        {"MoveTo", {moveTo, 2}},
        {"LookAt", {lookAt, 2}},
        {"SendMessage", {sendMessage}},
        {"SetActive", {setActive}},
        {"SetEnabled", {setEnabled}},
    };
    auto found = commands.find(name);
    Call call{sequencer, name, args};
    if (found == commands.end()) return {};
    // Commands with a duration argument are done here only when it is instant.
    // MoveTo(pier,speaker,2) has 2 at index 2, so the answer is empty and the position isn't
    // touched; with no third argument it is done at once.
    if (found->second.duration >= 0 && !call.isInstant(size_t(found->second.duration))) return {};
    found->second.run(call);
    return 0;
}

}
