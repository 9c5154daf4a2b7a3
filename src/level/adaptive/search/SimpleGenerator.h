// A generator as a search sees it: which blocks it may drop, and how likely. It never changes, so that searches may share
// it and one board doesn't influence the next.
#pragma once

#include "engine/base/Random.h"
#include "level/adaptive/simulation/CellTable.h"

namespace game::simulation {

class SimpleGenerator {
public:
    static constexpr int noLimit = -1;
    static constexpr int maxAttempts = 10;

    struct Block {
        uint8_t code;
        float probability;       // any sum: they are brought to 1
        int maxOnGrid = noLimit; // so many may be on the board
        int modelId = 0;
        int covers = 0; // bits that it has on the simulated board
    };
    // Covers a block. Each has a chance of its own, and the first that comes counts.
    struct Decorator {
        int covers;
        float probability;
        int modelId = 0;
    };
    struct Drop {
        uint8_t code = 0; // 0: nothing
        int covers = 0;
        int block = 0, decorator = 0; // ids of their models; 0: no decorator
    };

    SimpleGenerator(std::vector<Block> blocks, std::vector<Decorator> decorators = {});

    // What is forbidden comes only when ten further draws give nothing else.
    Drop generateBlock(const CellTable<uint8_t>& board, engine::Random& random, uint8_t forbidden = 0) const;

    const std::vector<Block>& possibleBlocks() const { return blocks_; }
    float blockTypeProbability(int code) const; // 0 for what it can't drop
    int getMaxOfType(int code) const;           // noLimit also for what it can't drop

private:
    const Block* draw(const CellTable<uint8_t>& board, engine::Random& random) const;

    std::vector<Block> blocks_;
    std::vector<Decorator> decorators_;
};

// By the cells where they stand; empty elsewhere.
using GeneratorMap = CellTable<std::shared_ptr<const SimpleGenerator>>;

}
