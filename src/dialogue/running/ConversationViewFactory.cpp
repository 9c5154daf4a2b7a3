/*
 * Keeps one pool for each kind of view and makes it at the first request. The blueprint node is
 * inactive and lies below this node, where the views are handed out too.
 */
#include "dialogue/running/ConversationViewFactory.h"

#include "dialogue/running/FMConversationView.h"

namespace game {

DESCRIBE(ConversationViewFactory) { d.base<Scriptlet>(); }

template<class View> Ref<View> ConversationViewFactory::take(std::shared_ptr<ObjectPool>& pool) {
    if (!pool) {
        auto blueprint = SceneNode::create(Type::of<View>().name(), node());
        blueprint->setActive(false);
        pool = std::make_shared<ObjectPool>(blueprint->template add<View>(), node());
    }
    // Later calls skip the blueprint and come straight here.
    return pool->template getObject<View>(node());
}

Ref<ConversationView> ConversationViewFactory::createConversationView() {
    return take<FMConversationView>(views_);
}

Ref<BarkConversationView> ConversationViewFactory::createBarkConversationView() {
    return take<BarkConversationView>(barkViews_);
}

}
