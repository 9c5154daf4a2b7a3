// Feet that stand on the ground stay where they are, as they are drawn.
#include "engine/base/Maths.h"
#include "engine/draw/IsoWorld.h"
#include "engine/motion/Skeletal.h"
#include "tests/lobby/IslandTest.h"

namespace game {

namespace {

constexpr float pixel = 0.01f; // at 1280 x 720

// Where a foot touches the ground, and how far it slides from the moment when it comes down until it is lifted.
class Foot {
public:
    // The person stands, and will walk in this direction of the picture.
    Foot(IsoAlive& person, std::string name, Vec2 way) : person_(person), name_(std::move(name)), way_(way) {
        rest_ = sole() - place();
    }

    void look() {
        Vec2 sole = this->sole(), fromRest = sole - place() - rest_;
        float height = fromRest.y - fromRest.x * way_.y / way_.x;
        bool goesBack = dot(fromRest - std::exchange(before_, fromRest), way_) < 0; // below the body
        if (!goesBack || height > pixel) return points_.clear();
        points_.push_back(sole);
        for (Vec2 point : points_) slid = std::max(slid, distance(point, sole) / pixel);
    }
    float slid = 0; // pixels

private:
    Vec2 place() const { return person_.posComp->position().xy(); }
    // Its middle, found from the end on which it stands.
    Vec2 sole() const {
        auto bone = person_.currentAnimRig()->node()->get<Skeletal>()->bone(name_);
        Vec2 heel = bone->toWorld({-0.045f, -0.065f, 0}).xy(),
             ball = bone->toWorld({0.055f, -0.065f, 0}).xy();
        float forwards = person_.rigContainer->localScale().x;
        return heel.y < ball.y ? heel + Vec2(0.045f * forwards, 0) : ball - Vec2(0.055f * forwards, 0);
    }

    IsoAlive& person_;
    std::string name_;
    Vec2 way_, rest_, before_;
    std::vector<Vec2> points_;
};

}

class FeetTest : public IslandTest {};

TEST_F(FeetTest, standStillWhileTheyCarry) {
    for (auto& [name, thing] : field()->objects()) // room to walk
        if (auto iso = thing->isoObject()) field()->tiles().free(*iso);
    for (auto name : {"captain", "ilka", "panda", "nora"}) {
        auto person = field()->getIsoFieldObjectByName(name).as<IsoAlive>();
        for (std::string gait : {"", "run"})
            for (TileLight way : {TileLight{3, 0}, {-3, 0}, {3, -3}}) {
                Vec2 direction = Scenes::find<IsoWorld>()->toScreen({float(way.x), float(way.y), 0});
                TileLight from{9, 8};
                float heading = 45 - toDegrees(std::atan2(float(way.y), float(way.x)));
                person->enableCharacter(from.x, from.y, heading, {});
                game->seconds(1);
                Foot near(*person, "near_foot", direction), far(*person, "far_foot", direction);
                bool isThere = false;
                person->actionComplete.add([&] { isThere = true; });
                person->doActionMove(from.x + way.x, from.y + way.y, gait, 0, heading);
                for (int i = 0; i < 600 && !isThere; i++) {
                    game->frames(1);
                    near.look();
                    far.look();
                }
                EXPECT_LT(std::max(near.slid, far.slid), 5)
                    << name << " " << gait << " " << way.x << " " << way.y;
            }
        person->disableCharacter({});
    }
}

}
