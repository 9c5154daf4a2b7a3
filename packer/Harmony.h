// Notes are counted in semitones: c4 is 60.
#pragma once

namespace packer {

class Harmony {
public:
    // "g#5"; without an octave the one given. Nothing when it isn't a note.
    static std::optional<int> note(std::string_view name, int octave = -1);

    // The notes of a chord such as "Bbmaj7" within an octave, 0 for c, the indispensable ones first. Empty: unknown.
    static std::vector<int> chord(const std::string& name);

    // The easiest grip on the ukulele: what each string sounds, in the order in which a thumb meets them. Empty: none.
    static const std::vector<int>& grip(const std::string& chord);
};

}
