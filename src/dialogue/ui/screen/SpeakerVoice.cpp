/*
 * Follows the typewriter of the current line: the speaker's living portrait is told when writing
 * starts and ends, and meanwhile notes are started at least noteTime apart.
 */
#include "dialogue/ui/screen/SpeakerVoice.h"

#include "dialogue/ui/text/TypewriterEffect.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

void SpeakerVoice::update(const SubtitleControls& subtitle) {
    auto effect = subtitle.typewriter().as<TypewriterEffect>();
    auto& line = subtitle.currentSubtitle;
    bool isWriting = line && !line->dialogueEntry->customView && effect && effect->isWriting();
    Ref<ILivingPortrait> face;
    if (isWriting)
        if (auto portrait = subtitle.portrait(line->speakerInfo->nameInDatabase))
            face = portrait->sceneNode()->inChildren<ILivingPortrait>();
    // Only a change is passed on. A postcard or a finished text gives no face, which makes the
    // last one stop.
    if (face != speaking_) {
        if (speaking_) speaking_->speak(false);
        speaking_ = face;
        if (speaking_) speaking_->speak(true);
    }
    if (!isWriting || Time::unscaled() < nextNote_) return;
    // Set before the lookup, so a missing sound is not searched for in each frame.
    nextNote_ = Time::unscaled() + noteTime;
    Ref<AbstractSound> note;
    std::string name = "voice_" + line->speakerInfo->nameInDatabase;
    if (!AudioManager::instance()->soundController().tryGetSound(name, note)) return;
    note->setVolume(volume);
    note->play();
}

}
