// Holds a block until its arms are gone. One blast takes one arm, however often it hits.
#pragma once

#include "level/board/Block.h"

namespace game {

class JellyBlock : public Block {
public:
    double lockDamageTime = 0.18; // seconds that a blast lasts

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;
    static void describe(Describe<JellyBlock>&);

private:
    Steplet feelBlast();

    bool lockDamage_ = false;
};

}
