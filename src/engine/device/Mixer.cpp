#include "engine/device/Mixer.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/SoundRecorder.h"

#include <SDL2/SDL.h>
#include <dlfcn.h>

namespace engine {

namespace {

std::unique_ptr<SoundMix> mix; // while somebody listens, or may do so again
SDL_AudioDeviceID card = 0;
double missedFor = 0; // seconds since the card went away, or since it was looked for
std::unique_ptr<SoundRecorder> recorder;
double owedFrames = 0; // to the recorder, or to nobody

void ignore(const char*, int, const char*, int, const char*, ...) {}

// Without a sound card ALSA writes ten lines to the error output, where our one will do.
void silenceAlsa() {
    if (void* setHandler = ::dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))
        reinterpret_cast<int (*)(decltype(&ignore))>(setHandler)(ignore);
}

void feedCard(void*, Uint8* target, int size) {
    mix->read({reinterpret_cast<SoundFrame*>(target), size_t(size) / sizeof(SoundFrame)});
}

void closeCard() {
    if (!card) return;
    SDL_CloseAudioDevice(std::exchange(card, 0));
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// A recording is handed to the card as it is made.
void openCard() {
    silenceAlsa();
    SDL_AudioSpec spec{};
    spec.freq = SoundReader::rate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = 512;
    spec.callback = recorder ? nullptr : feedCard;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        card = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
        if (!card) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    if (card) SDL_PauseAudioDevice(card, 0);
}

}

void Mixer::open(bool sound, const std::string& recording) {
    if (!sound && recording.empty()) return;
    mix = std::make_unique<SoundMix>();
    if (!recording.empty()) recorder = std::make_unique<SoundRecorder>(recording);
    owedFrames = 0;
    if (sound) openCard();
    if (sound && !card) Log::warning(std::string("no sound: ") + SDL_GetError());
    if (!card && !recorder) mix.reset();
}

void Mixer::close() {
    closeCard();
    if (recorder)
        Log::info(Text::format("recorded; the limiter took away more than 3 dB in {0} % of the time",
                               std::round(mix->limitedShare() * 1000) / 10));
    recorder.reset();
    mix.reset();
}

void Mixer::pauseAll(bool paused) {
    if (card) SDL_PauseAudioDevice(card, paused);
}

void Mixer::advance(double dt) {
    if (card && SDL_GetAudioDeviceStatus(card) == SDL_AUDIO_STOPPED) {
        Log::warning("the sound card is gone; the game goes on in silence until there is one");
        closeCard();
        missedFor = 0;
    }
    if (!mix || (card && !recorder)) return;
    owedFrames += dt * SoundReader::rate;
    std::vector<SoundFrame> frames(size_t(std::max(owedFrames, 0.0)));
    owedFrames -= double(frames.size());
    mix->read(frames); // what plays goes on, also when nobody hears it
    if (recorder) recorder->write(frames);
    if (card) SDL_QueueAudio(card, frames.data(), Uint32(frames.size() * sizeof(SoundFrame)));
    if (card || recorder || (missedFor += dt) < 2) return;
    missedFor = 0;
    openCard();
}

// "burst_1" and "burst_2" are of one kind. What has no such variants never sounds quite the same.
Mixer::Voice Mixer::play(AudioClip& clip, SoundMix::Start start) {
    if (!mix) return 0;
    start.clip = clip.name;
    start.kind = clip.name.substr(0, clip.name.find_last_not_of("0123456789_") + 1);
    auto reader = SoundReader::open(clip);
    if (start.role == SoundRole::Effect && !start.loop && !clip.name.empty() && start.kind == clip.name) {
        static Random chance(1); // of its own: the game's is left alone
        reader = SoundReader::faster(std::move(reader), chance.range(0.97f, 1.03f));
        start.volume *= chance.range(0.89f, 1.12f); // 1 dB
    }
    return mix->play(std::move(reader), std::move(start));
}

void Mixer::setVolume(Voice voice, float volume) {
    if (mix) mix->setVolume(voice, volume);
}
void Mixer::pause(Voice voice) {
    if (mix) mix->pause(voice);
}
void Mixer::resume(Voice voice) {
    if (mix) mix->resume(voice);
}
void Mixer::stop(Voice voice) {
    if (mix) mix->stop(voice);
}

}
