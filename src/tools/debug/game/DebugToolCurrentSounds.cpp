/*
 * Rewrites a label every late frame with the names of the sounds that are playing and how many
 * there are of each. Music and effects go through the same counter into one map, so a name found
 * in both adds up.
 */
#include "tools/debug/game/DebugToolCurrentSounds.h"

#include "engine/base/OrderedMap.h"
#include "engine/base/Text.h"
#include "ui/sound/AudioManager.h"
#include "ui/sound/SoundGroup.h"

namespace game {

DESCRIBE(DebugToolCurrentSounds) {
    d.base<BaseDebugComponent>();
    d.field("soundsText", &DebugToolCurrentSounds::soundsText);
}

std::string DebugToolCurrentSounds::convertSoundsDictionaryToString() {
    OrderedMap<std::string, int> uniqueSoundsCount;
    auto count = [&](const AbstractSound& sound) {
        if (sound.isPlaying()) uniqueSoundsCount[sound.shortName]++;
    };
    MusicController& music = AudioManager::instance()->musicController();
    // A copy, so that adding the current sound below leaves the playlist itself unchanged.
    auto tracks =
        music.currentPlaylist() ? music.currentPlaylist()->tracks : std::vector<Ref<AbstractSound>>();
    // A piece of the last playlist plays on for a while.
    if (std::ranges::find(tracks, music.currentSound()) == tracks.end())
        tracks.push_back(music.currentSound());
    // The list can hold a null, as when there is no current sound.
    for (auto& track : tracks)
        if (track) count(*track);
    for (auto& [name, sound] : AudioManager::instance()->soundController().getShortNameToSound()) {
        // A group is counted by its inner sounds: three that play under one short name add 3.
        if (auto group = sound.as<SoundGroup>())
            group->forAllInnerSounds(count);
        else if (sound)
            count(*sound);
    }
    std::string text;
    for (auto& [name, number] : uniqueSoundsCount) text += Text::format("{0} = {1}, ", name, number);
    return text;
}

void DebugToolCurrentSounds::onLateFrame() {
    if (soundsText) soundsText->text = convertSoundsDictionaryToString();
}

}
