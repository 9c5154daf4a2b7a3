// Gives blocks and cells their pictures, by the views that their models name. It has a pool for each template.
#pragma once

#include "core/registry/ObjectPool.h"
#include "level/views/AbstractBlockView.h"
#include "level/views/AbstractCellView.h"
#include "presentation/board/BlockTrail.h"

namespace game {

class ElementViewFactory : public Scriptlet,
                           public virtual IBlockViewFactory,
                           public virtual ICellViewFactory {
public:
    // Null for what has no look.
    Ref<AbstractBlockView> createBlockView(const std::string& name) override;
    Ref<AbstractCellView> createCellView(const std::string& name) override;
    Ref<BlockTrail> getBlockTrail(const std::string& name);
    int busy() const; // views and trails in use, those that say farewell included

    void onCreate() override;
    static void describe(Describe<ElementViewFactory>&);

private:
    template<class T> Ref<T> createView(const std::string& name, const char* usualTemplate);
    template<class T> Ref<T> take(const std::string& blueprint);

    std::map<std::string, std::shared_ptr<ObjectPool>> pools_; // by template
};

}
