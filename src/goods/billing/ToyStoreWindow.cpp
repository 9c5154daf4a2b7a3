#include "goods/billing/ToyStoreWindow.h"

#include "core/i18n/Localization.h"
#include "engine/assets/Assets.h"
#include "engine/base/Describe.h"
#include "engine/base/Text.h"
#include "ui/popups/BackButtonReceiver.h"

namespace game {

DESCRIBE(ToyStoreWindow) {
    d.base<Scriptlet>();
    d.field("title", &ToyStoreWindow::title);
    d.field("price", &ToyStoreWindow::price);
    d.field("buyText", &ToyStoreWindow::buyText);
    d.call("Buy", &ToyStoreWindow::buy);
    d.call("Cancel", &ToyStoreWindow::cancel);
}

Ref<ToyStoreWindow> ToyStoreWindow::ask(const StoreSdk::Product& product, Action<bool> answer) {
    auto blueprint = Assets::load<SceneNode>("toystore/Window");
    if (!blueprint) return {};
    auto window = instantiate(blueprint)->get<ToyStoreWindow>();
    window->answer_ = std::move(answer);
    window->title->text = product.title;
    window->price->text = product.priceText;
    window->buyText->text = Text::format(Localization::get("toy_store_buy"), product.priceText);
    return window;
}

void ToyStoreWindow::onStart() {
    if (auto back = node()->get<BackButtonReceiver>()) back->setup({this, &ToyStoreWindow::cancel});
}

void ToyStoreWindow::close(bool buys) {
    if (!answer_) return;
    std::exchange(answer_, {})(buys);
    destroy(node());
}

}
