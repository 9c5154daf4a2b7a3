// A piece of music as it is written; docs/content.md tells the form.
#pragma once

#include "packer/Form.h"
#include "packer/Instruments.h"

namespace packer {

class Score {
public:
    struct Note {
        size_t instrument;
        double volume, pan; // pan: -1 left to 1 right
        double start;       // in beats
        double length;
        std::vector<int> pitches; // they begin one after the other, in this order
        char stroke;              // over strings: x u m; on a drum: its hit; else 0
        double force;             // in decibels
    };

    Score(Work& work, const Source& source);

    double beatsAMinute, beatsInBar, swing, room;
    bool isLoop;
    double seconds;             // of a piece that is no loop
    double length = 0;          // in beats
    std::vector<double> begins; // of its parts, in beats
    std::vector<Note> notes;

private:
    struct Player {
        size_t instrument;
        double volume, pan;
        int low; // the number 1 is the lowest note of the chord from here on
    };
    struct Bar {
        Place place;
        std::vector<std::string> entries;
    };
    struct Chord {
        double start; // in beats
        std::string name;
    };

    std::vector<Bar> readBars(const Source& line);
    void readPart(const Source& parts, const std::string& name, const Place& place);
    std::vector<Chord> readChords(const std::vector<Bar>& bars);
    void readLine(const Source& line, size_t barCount, const std::vector<Chord>& chords, const Player& player,
                  const std::vector<double>& dynamics);
    bool readEntry(std::string entry, const Place& place, const Chord& chord, const Player& player,
                   int& octave, Note& note);
    std::vector<int> chordNotes(const std::string& chord, const Player& player);

    Work& work_;
    std::vector<std::string> lines_; // of the file, to find the line of a bar
    std::map<std::string, Player> players_;
};

}
