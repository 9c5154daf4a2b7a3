// A closed belt of positions, which a conveyer turns by one after every move.
#pragma once

#include "core/json/BaseModel.h"

namespace game {

class InGameConveyerModel : public BaseModel {
public:
    enum class Color { Red, Green, Blue, Cyan, Yellow };
    struct Node {
        int col = 0, row = 0; // in the first sector
        friend bool operator==(const Node&, const Node&) = default;
    };

    std::string conveyerName;
    Color conveyerColor = Color::Red;
    std::vector<Node> conveyerNodes;

    bool equals(const BaseModel& other) const override;
    JSONClass toJson(bool saveClassType = false) const override;
    void fromJson(const JSONNode& json) override;
    static void describe(Describe<InGameConveyerModel>&);
};

}
