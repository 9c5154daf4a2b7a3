/*
 * Renders single notes with FluidSynth, from one font file that every SoundFont loads for itself.
 * Making and deleting a synth and selecting a program happen under a lock shared by all of them,
 * while the rendering runs outside it. Each note is struck, held, released and silenced on the
 * same channel, so the next one starts from a quiet synth.
 */
#include "packer/SoundFont.h"

#include "engine/base/Error.h"

#include <fluidsynth.h>

namespace packer {

namespace {

constexpr const char* fontFile = "/usr/share/sounds/sf3/MuseScore_General_Lite.sf3";
constexpr size_t block = 64; // a note begins with a block of the synth's, so only whole ones are taken

std::mutex library; // synths share some of its data, which it doesn't guard

// Rounds up to whole blocks: a time of 100 samples becomes 128.
size_t blocks(double seconds) { return size_t(std::ceil(seconds * sampleRate / block)) * block; }

}

struct SoundFont::Synth {
    // Declared before the synth so that it is deleted after it, since the synth uses these
    // settings as long as it lives.
    std::unique_ptr<fluid_settings_t, void (*)(fluid_settings_t*)> settings{new_fluid_settings(),
                                                                            delete_fluid_settings};
    std::unique_ptr<fluid_synth_t, void (*)(fluid_synth_t*)> synth{nullptr, delete_fluid_synth};

    Synth() {
        fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
        fluid_settings_setnum(settings.get(), "synth.sample-rate", sampleRate);
        fluid_settings_setnum(settings.get(), "synth.gain", 1);
        fluid_settings_setint(settings.get(), "synth.reverb.active", 0);
        fluid_settings_setint(settings.get(), "synth.chorus.active", 0);
        // Samples are then loaded when a program is selected, which is why play() takes the lock
        // for that step.
        fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1);
        synth.reset(new_fluid_synth(settings.get()));
        fluid_synth_set_interp_method(synth.get(), -1, FLUID_INTERP_HIGHEST);
        if (fluid_synth_sfload(synth.get(), fontFile, 0) == FLUID_FAILED)
            throw engine::Error(std::string("the instruments can't be read: ") + fontFile);
    }
    // Appends to both sides, so that one call continues where the last one ended.
    void write(StereoSound& sound, size_t count) {
        size_t first = sound.left.size();
        sound.left.resize(first + count);
        sound.right.resize(first + count);
        fluid_synth_write_float(synth.get(), int(count), &sound.left[first], 0, 1, &sound.right[first], 0, 1);
    }
};

SoundFont::SoundFont() {
    std::lock_guard alone(library);
    synth_ = std::make_unique<Synth>();
}
SoundFont::~SoundFont() {
    std::lock_guard alone(library);
    synth_.reset();
}

StereoSound SoundFont::play(Instrument instrument, int key, double force, double seconds) {
    constexpr double fade = 0.4;
    constexpr size_t rest = 4096; // what the synth still holds of it
    // The velocity goes from 50 to 120, and a force of 0.5 gives 85.
    int velocity = int(std::lround(50 + 70 * std::clamp(force, 0.0, 1.0)));
    fluid_synth_t* synth = synth_->synth.get();
    {
        std::lock_guard alone(library);
        fluid_synth_program_select(synth, 0, 1, instrument.bank, instrument.program);
    }
    fluid_synth_noteon(synth, 0, key, velocity);
    StereoSound sound, thrown;
    synth_->write(sound, blocks(seconds));
    fluid_synth_noteoff(synth, 0, key);
    synth_->write(sound, blocks(fade));
    // The leftovers are rendered into a buffer that is dropped; otherwise they would sound at the
    // start of the next note.
    fluid_synth_all_sounds_off(synth, 0);
    synth_->write(thrown, rest);
    // Takes back the loudness that came with the velocity, so that only the colour differs: 85 is
    // raised by (127 / 85)² = 2.23.
    double louder = std::pow(127.0 / velocity, 2);
    for (Samples* side : {&sound.left, &sound.right})
        for (float& sample : *side) sample *= float(louder);
    return sound;
}

}
