// Hands out the views of conversations, which serve again and again. It sits beside the ParlivoController.
#pragma once

#include "core/registry/ObjectPool.h"
#include "dialogue/running/BarkConversationView.h"

namespace game {

class ConversationViewFactory : public Scriptlet {
public:
    Ref<ConversationView> createConversationView();
    Ref<BarkConversationView> createBarkConversationView();
    static void describe(Describe<ConversationViewFactory>&);

private:
    template<class View> Ref<View> take(std::shared_ptr<ObjectPool>& pool);

    std::shared_ptr<ObjectPool> views_, barkViews_;
};

}
