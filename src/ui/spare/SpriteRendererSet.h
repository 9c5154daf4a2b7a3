// Renderers that change together, and can go back to how they were sorted at first.
#pragma once

#include "core/game.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

class SpriteRendererSet : public Scriptlet {
public:
    std::vector<Ref<SpriteRenderer>> spriteRendereres;

    void setColor(const Colour& colour);
    void setSprite(const Ref<Sprite>& sprite);
    void setSortingLayer(const std::string& name);
    void setOrderInLayer(int order);
    void increaseOrderInLayer(int change);
    void setDefaultSorting();
    // These throw without renderers.
    int calcMinOrderInLayer() const;
    int calcMaxOrderInLayer() const;

    void onCreate() override;
    static void describe(Describe<SpriteRendererSet>&);

private:
    struct Sorting {
        Ref<SpriteRenderer> renderer;
        SortingLayer layer;
        int order;
    };
    std::vector<Sorting> defaults_;
};

}
