/*
 * Offers blueprints a Request call that does nothing.
 */
#include "social/spare/IOSReviewRequest.h"

namespace game {

DESCRIBE(IOSReviewRequest) {
    d.base<Scriptlet>();
    d.call("Request", &IOSReviewRequest::request);
}

}
