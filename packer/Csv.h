// A table with a head line. Cells may stand in double quotes and then hold commas, line breaks and doubled quotes.
// Empty lines count for nothing; a row with fewer cells than the head is filled up with empty ones.
#pragma once

#include "packer/Problems.h"

namespace packer {

class Csv {
public:
    struct Row {
        Place place;
        std::vector<std::string> cells; // as many as the head has
    };

    // Reports rows with too many cells and quotes that never end.
    Csv(std::string_view text, const std::string& name, Problems&);

    std::vector<std::string> head;
    std::vector<Row> rows;
};

}
