/*
 * Turns the names of notes and chords into semitones and finds a ukulele grip for a chord by
 * trying each one within the first five frets. All names go through step, which reads the letter
 * and its sign. The order of a chord's tones carries on into findGrip, where it decides which may
 * be left out. Grips once found are kept for the rest of the run.
 */
#include "packer/Harmony.h"

namespace packer {

namespace {

// Semitones above the root. No chord may have more than four tones, as findGrip has four weights.
const std::map<std::string, std::vector<int>> chords{
    {"", {4, 0, 7}},        {"6", {4, 9, 0, 7}},     {"7", {4, 10, 0, 7}},   {"maj7", {4, 11, 7, 0}},
    {"9", {4, 10, 2, 7}},   {"7sus", {5, 10, 0, 7}}, {"m", {3, 0, 7}},       {"m6", {3, 9, 0, 7}},
    {"m7", {3, 10, 0, 7}},  {"m7b5", {3, 10, 6, 0}}, {"7b9", {4, 10, 1, 7}}, {"dim7", {3, 6, 9, 0}},
    {"add9", {4, 2, 0, 7}}, {"maj9", {4, 11, 2, 7}}, {"m9", {3, 10, 2, 7}},
};

// The semitone of "c", "f#" or "bb", and how many letters that took.
std::pair<int, size_t> step(std::string_view name) {
    // A letter's place is its semitone: c at 0, e at 4, f at 5, b at 11. The gaps are the black
    // keys, so a space must be refused before the search. "cb" gives -1 too, so failure shows in
    // the length 0.
    constexpr std::string_view letters = "c d ef g a b";
    size_t found = name.empty() || name[0] == ' ' ? std::string_view::npos : letters.find(name[0]);
    if (found == std::string_view::npos) return {-1, 0};
    int sign = name.size() < 2 ? 0 : name[1] == '#' ? 1 : name[1] == 'b' ? -1 : 0;
    return {int(found) + sign, sign ? 2 : 1};
}

std::vector<int> findGrip(const std::string& name) {
    constexpr int strings[] = {67, 60, 64, 69}; // g4 c4 e4 a4
    constexpr int weights[] = {99, 99, 20, 4};  // of a tone that is missing
    auto tones = Harmony::chord(name);
    std::vector<int> best;
    int least = std::numeric_limits<int>::max();
    // The four digits of `code` in base 6 are the frets: 3 is 0 0 0 3, which sounds g c e c, the
    // chord C.
    for (int code = 0; code < 6 * 6 * 6 * 6; code++) {
        const int frets[] = {code / 216, code / 36 % 6, code / 6 % 6, code % 6};
        std::vector<int> notes;
        std::set<int> sounding;
        int low = 99, high = 0, sum = 0;
        for (int i = 0; i < 4; i++) {
            notes.push_back(strings[i] + frets[i]);
            sounding.insert(notes.back() % 12);
            sum += frets[i];
            high = std::max(high, frets[i]);
            // Open strings need no finger and don't count in the span. With all of them open `low`
            // stays 99 and the grip passes.
            if (frets[i]) low = std::min(low, frets[i]);
        }
        bool fits =
            std::ranges::all_of(sounding, [&](int tone) { return std::ranges::count(tones, tone) > 0; });
        if (!fits || high - low > 3) continue;
        // Sum and highest fret make at most 25, so a missing tone of weight 99 outweighs them.
        int cost = sum + high;
        for (size_t i = 0; i < tones.size(); i++)
            if (!sounding.contains(tones[i])) cost += weights[i];
        if (cost < least) least = cost, best = notes;
    }
    return best;
}

}

std::optional<int> Harmony::note(std::string_view name, int octave) {
    auto [semitone, length] = step(name);
    if (!length || name.size() > length + 1) return {};
    // Other characters than digits fall outside 0 to 9 and are refused below, as is the default of
    // -1.
    if (name.size() > length) octave = name[length] - '0';
    if (octave < 0 || octave > 9) return {};
    return 12 * (octave + 1) + semitone;
}

std::vector<int> Harmony::chord(const std::string& name) {
    if (name.empty()) return {};
    std::string root = name;
    if (root[0] < 'A' || root[0] > 'G') return {};
    root[0] = char(root[0] + 'a' - 'A');
    auto [semitone, length] = step(root);
    auto found = chords.find(name.substr(length));
    if (!length || found == chords.end()) return {};
    std::vector<int> tones;
    // The 12 keeps the remainder from being negative: the root of "Cb" is -1 and becomes 11.
    for (int above : found->second) tones.push_back((semitone + above + 12) % 12);
    return tones;
}

const std::vector<int>& Harmony::grip(const std::string& chord) {
    static std::mutex mutex; // scores are packed side by side
    static std::map<std::string, std::vector<int>> known;
    std::lock_guard lock(mutex);
    auto found = known.find(chord);
    // A map's entries stay where they are when others are added, so the reference holds after the
    // lock is gone.
    if (found == known.end()) found = known.emplace(chord, findGrip(chord)).first;
    return found->second;
}

}
