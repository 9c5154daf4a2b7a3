/*
 * Passes the description and the drawing of a canvas figure on to the shared SkeletonPlayer and
 * Skeleton code.
 */
#include "engine/ui/UiSkeleton.h"

#include "engine/draw/Skeleton.h"

namespace engine {

DESCRIBE(UiSkeleton) {
    d.base<Graphic>().implements<Skeletal>().order(2);
    SkeletonPlayer::describe(d);
}
DESCRIBE(UiMultiSkeleton) { d.base<UiSkeleton>(); }

void UiSkeleton::paint(Brush& brush, const Colour& shown) { Skeleton::draw(brush, player_, shown); }

}
