// The moves of jointed people. A row of the table is a joint with its keys:
//
//   move  who      joint         keys
//   walk  captain  seconds       0.91  loop
//   walk  captain  at            0     0.5   1       when the keys below are, as shares of the seconds
//   walk  captain  torso         -3          -3      degrees counter-clockwise; an empty cell is no key
//   walk  captain  body.y        0     2.5   0       .x and .y shift a joint, .shows chooses a picture
//   walk  captain  events        Step  Step          operations that are called
//   walk  captain  step          0.42  tiles         two of them are a walk's round
//   show  all      holds         bottle  far         what is in which hand
//
// The rows of a person lie over those for all, and what is for one view (back.head) over what is for each.
#pragma once

#include "packer/Work.h"

namespace packer {

class Moves {
public:
    struct Key {
        double time;
        std::string value;
    };
    struct Row {
        Place place;
        std::string joint;
        std::vector<Key> keys;
    };
    // What one person does, in all views or in one.
    struct Move {
        std::string name; // walk, or walk.side
        double seconds = 0, way = 0;
        bool loop = false;
        std::vector<Row> rows = {}; // joints without the view
    };

    Moves(Work& work, const std::string& file); // reports what isn't a table of moves

    std::vector<Move> of(const std::string& who) const;
    const std::vector<Row>& rows() const { return all_; }                  // as they were written
    const std::map<std::string, Place>& people() const { return people_; } // where each is named first

private:
    struct Part {
        double seconds = 0, step = 0;
        bool loop = false;
        std::vector<double> at{0};
        std::vector<Row> rows = {};
    };
    void read(Work& work, const Place& place, const std::vector<std::string>& cells);

    std::vector<std::pair<std::string, std::map<std::string, Part>>> moves_; // by name and person
    std::vector<Row> all_;
    std::map<std::string, Place> people_;
};

}
