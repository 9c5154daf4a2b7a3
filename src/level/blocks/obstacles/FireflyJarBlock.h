// Each hit lets one firefly out, which is collected at once.
#pragma once

#include "level/board/Block.h"

namespace game {

class FireflyJarBlock : public Block {
public:
    Vec2 fireFlyPosition{0, 0.35f}; // where it comes out

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool canProduceBlock(const BlockModel& model) const override;
    static void describe(Describe<FireflyJarBlock>&);

protected:
    void onDamage(bool makeCarpet) override;
    void onDestroy(bool isSilent) override;

private:
    void createFireFly();
};

}
