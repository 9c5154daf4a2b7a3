/*
 * Describes the icons of CupsView, so that they can be set.
 */
#include "live/tournaments/kinds/CupsView.h"

namespace game {

DESCRIBE(CupsView) {
    d.base<Scriptlet>();
    d.field("icons", &CupsView::icons);
}

}
