#include "packer/Score.h"

#include "engine/base/Text.h"
#include "packer/Harmony.h"

namespace packer {

using engine::Text;

namespace {

const std::map<std::string, double> marks{{"pp", -11}, {"p", -7},  {"mp", -3.5},
                                          {"mf", 0},   {"f", 2.5}, {"ff", 5}};

}

Score::Score(Work& work, const Source& source)
    : work_(work), lines_(Text::split(work.readText(work.file), "\n")) {
    Form form(work, source,
              {"score", "beats", "bar", "swing", "room", "loop", "seconds", "players", "parts", "order"});
    beatsAMinute = form.number("beats", 100);
    beatsInBar = form.number("bar", 4);
    swing = form.number("swing", 0.5);
    room = form.number("room", 0.2);
    isLoop = !form.find("loop") || form.flag("loop");
    seconds = form.number("seconds", 0);
    if (!(beatsAMinute >= 20 && beatsAMinute <= 400 && beatsInBar >= 1 && swing > 0 && swing < 1)) {
        work.error(source.place, "no one can play in that time: look at beats, bar and swing");
        return;
    }
    if (!isLoop && !(seconds > 0 && seconds < 60)) {
        work.error(source.place, "a piece that is no loop says how many seconds it lasts, below 60");
        return;
    }

    if (auto* players = form.find("players"))
        for (auto& [name, place, value] : players->map) {
            Form player(work, value, {"instrument", "volume", "pan", "low"});
            auto low = Harmony::note(player.find("low") ? player.text("low") : "c4");
            if (!low) work.error(value.place, "low: wanted a note with its octave, like e3");
            players_[name] = {player.choice("instrument", Instruments::names()), player.number("volume", 0.5),
                              player.number("pan", 0), low.value_or(60)};
        }
    static const Source none;
    const Source* parts = form.find("parts");
    for (const Source& name : form.list("order")) readPart(parts ? *parts : none, name.word, name.place);
    if (notes.empty()) work.error(source.place, "a score has players, parts and their order");
}

// The bars of a line with their places: it may run over several lines of the file.
std::vector<Score::Bar> Score::readBars(const Source& line) {
    std::vector<Bar> bars;
    size_t at = size_t(std::max(line.place.line() - 1, 0)), borders = 0;
    for (auto& bar : Text::split(line.word, "|")) {
        while (at + 1 < lines_.size() && borders + size_t(std::ranges::count(lines_[at], '|')) < bars.size())
            borders += size_t(std::ranges::count(lines_[at++], '|'));
        Bar read{Place(line.place.file(), int(at) + 1), {}};
        std::istringstream words(bar);
        for (std::string word; words >> word;) read.entries.push_back(word);
        static const std::set<size_t> counts{1, 2, 3, 4, 6, 8, 12, 16};
        if (!counts.contains(read.entries.size()))
            work_.error(read.place,
                        Text::format("bar {0} has {1} entries; 1, 2, 3, 4, 6, 8, 12 or 16 share a bar",
                                     bars.size() + 1, read.entries.size()));
        bars.push_back(std::move(read));
    }
    return bars;
}

void Score::readPart(const Source& parts, const std::string& name, const Place& place) {
    std::map<std::string, const Source*> lines;
    std::set<std::string> seen;
    for (std::string next = name; !next.empty();) {
        const Source* part = parts.find(next);
        if (!part || !seen.insert(next).second) return work_.error(place, "there is no part " + next);
        std::set<std::string> known{"like", "chords", "dynamics"};
        for (auto& [player, data] : players_) known.insert(player);
        Form form(work_, *part, known);
        for (auto& entry : part->map) lines.emplace(entry.key, &entry.value); // what stands nearer is kept
        next = form.text("like");
    }
    if (!lines.contains("chords")) return work_.error(place, "the part " + name + " has no chords");
    auto bars = readBars(*lines["chords"]);
    auto chords = readChords(bars);
    std::vector<double> dynamics;
    if (auto found = lines.find("dynamics"); found != lines.end()) {
        std::istringstream words(found->second->word);
        for (std::string word; words >> word;) {
            auto mark = marks.find(word);
            if (mark == marks.end())
                work_.error(found->second->place, "dynamics are pp p mp mf f ff, not " + word);
            dynamics.push_back(mark == marks.end() ? 0 : mark->second);
        }
    }
    if (dynamics.empty()) dynamics = {0};
    if (!chords.empty())
        for (auto& [player, data] : players_)
            if (auto found = lines.find(player); found != lines.end())
                readLine(*found->second, bars.size(), chords, data, dynamics);
    begins.push_back(length);
    length += double(bars.size()) * beatsInBar;
}

std::vector<Score::Chord> Score::readChords(const std::vector<Bar>& bars) {
    std::vector<Chord> chords;
    for (size_t number = 0; number < bars.size(); number++) {
        auto& [place, entries] = bars[number];
        for (size_t i = 0; i < entries.size(); i++) {
            if (entries[i] == "-") continue;
            if (Harmony::chord(entries[i]).empty()) work_.error(place, "unknown chord " + entries[i]);
            chords.push_back(
                {(double(number) + double(i) / double(entries.size())) * beatsInBar, entries[i]});
        }
    }
    if (!chords.empty() && chords[0].start > 0) work_.error(bars[0].place, "a part starts with a chord");
    return chords;
}

void Score::readLine(const Source& line, size_t barCount, const std::vector<Chord>& chords,
                     const Player& player, const std::vector<double>& dynamics) {
    auto bars = readBars(line);
    if (bars.size() > barCount)
        return work_.error(line.place, Text::format("{0} bars in a part of {1}", bars.size(), barCount));
    double whole = double(barCount) * beatsInBar;
    int octave = -1;
    Note* held = nullptr;
    for (size_t number = 0; number < barCount; number++) {
        auto& [place, entries] = bars[number % bars.size()]; // a short line is repeated
        double share = beatsInBar / double(entries.size());
        for (size_t i = 0; i < entries.size(); i++) {
            if (entries[i] == "-") {
                if (held) held->length += share;
                continue;
            }
            held = nullptr;
            if (entries[i] == ".") continue;
            double at = double(number) * beatsInBar + double(i) * share;
            auto chord = std::ranges::find_if(chords.rbegin(), chords.rend(),
                                              [&](auto& chord) { return chord.start <= at + 1e-6; });
            double mark = at / whole * double(dynamics.size() - 1), rest = mark - std::floor(mark);
            double from = dynamics[size_t(mark)],
                   to = dynamics[std::min(size_t(mark) + 1, dynamics.size() - 1)];
            Note note{player.instrument,        player.volume, player.pan, length + at, share, {}, 0,
                      from + rest * (to - from)};
            if (chord == chords.rend() || !readEntry(entries[i], place, *chord, player, octave, note))
                continue;
            notes.push_back(note);
            held = &notes.back();
        }
    }
}

bool Score::readEntry(std::string entry, const Place& place, const Chord& chord, const Player& player,
                      int& octave, Note& note) {
    auto refuse = [&](const std::string& text) {
        work_.error(place, text);
        return false;
    };
    const std::string written = entry, &instrument = Instruments::names()[player.instrument];
    if (entry.ends_with("!")) entry.pop_back(), note.force += 3;
    if (entry.starts_with("(") && entry.ends_with(")"))
        entry = entry.substr(1, entry.size() - 2), note.force -= 6;

    bool isDrum = Instruments::isDrum(player.instrument);
    std::string_view strokes = isDrum                                       ? Instruments::hits()
                               : Instruments::isStrummed(player.instrument) ? "xXuUm"
                                                                            : "";
    if (entry.size() == 1 && strokes.find(entry[0]) != std::string_view::npos) {
        note.stroke = entry[0];
        if (isDrum) return true;
        if (entry[0] == 'X' || entry[0] == 'U') note.force += 2, note.stroke = char(entry[0] + 'a' - 'A');
        note.pitches = Harmony::grip(chord.name);
        if (note.pitches.empty()) return refuse("the ukulele has no grip for " + chord.name);
        if (note.stroke == 'u') std::ranges::reverse(note.pitches), note.pitches.pop_back();
        return true;
    }
    if (!isDrum && entry.size() == 1 && entry[0] >= '1' && entry[0] <= '9') {
        auto notes = chordNotes(chord.name, player);
        size_t place = size_t(entry[0] - '1');
        if (place >= notes.size())
            return refuse(chord.name + " has no note " + entry + " on the " + instrument);
        note.pitches = {notes[place]};
    } else {
        for (auto& name : Text::split(entry, "+")) {
            auto pitch = Harmony::note(name, octave);
            if (isDrum || !pitch) return refuse("the instrument " + instrument + " doesn't know " + written);
            if (name.back() <= '9' && name.back() >= '0') octave = name.back() - '0';
            note.pitches.push_back(*pitch);
        }
    }
    for (int pitch : note.pitches)
        if (!Instruments::has(player.instrument, pitch))
            return refuse("no " + instrument + " is as " + (pitch < 67 ? "low" : "high") + " as " + written);
    return true;
}

std::vector<int> Score::chordNotes(const std::string& chord, const Player& player) {
    std::vector<int> notes;
    if (Instruments::isStrummed(player.instrument)) {
        notes = Harmony::grip(chord);
        std::ranges::sort(notes);
        return notes;
    }
    auto tones = Harmony::chord(chord);
    for (int note = player.low; note < player.low + 40; note++)
        if (std::ranges::count(tones, note % 12)) notes.push_back(note);
    return notes;
}

}
