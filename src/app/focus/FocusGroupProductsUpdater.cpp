/*
 * A worker reads the server's answer into entities, and the main thread compares them with the
 * catalogue, so that an unchanged answer costs no save. Products keeps the entities by type,
 * together with the text by which they are compared. When something differs, updateProducts() sets
 * the present entities aside, marks outdated links, puts in the new ones and saves, and goes back
 * to the old ones if saving fails. The routine's last value tells whether the catalogue now holds
 * the answer's products.
 */
#include "app/focus/FocusGroupProductsUpdater.h"

#include "app/focus/QuietMoment.h"
#include "core/json/JSON.h"
#include "core/json/JSONNumbers.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/gem/BaseGEModelManager.h"
#include "data/products/ProductModel.h"
#include "data/products/ProductModificationLinkModel.h"
#include "data/userdata/UDModification_Json_ModelProviderStrategy.h"
#include "engine/base/Awaited.h"
#include "engine/base/Workers.h"

namespace game {

namespace {

// The entities of an answer, by type, in the order in which they go into the catalogue. Made on the main thread.
class Products : public OrderedMap<const Type*, GEModels> {
public:
    void read(const JSONNode& answer) { // on a worker
        // Each link type gets a list even if the answer has none of it, since oldLinks() asks for
        // all three with at().
        for (const Type* type : links) (*this)[type];
        if (!answer["products"].isArray()) throw Error("there are no products");
        for (auto& product : answer["products"].childs()) {
            // A throw here, or in add() for a missing id, gives up the whole answer while the
            // catalogue is still untouched.
            if (JSON::isNull(product, "name")) throw Error("a product has no name");
            for (auto& price : product["productPrices"].childs()) add<ProductPriceModel>(price);
            // One entry holds two entities: the modification itself and, nested in it, the link to
            // its product.
            for (auto& modification : product["modifications"].childs()) {
                add<ProductModificationLinkModel>(modification["product_modification"]);
                add<UDModification>(modification);
            }
            for (auto& modification : product["ingamePriceModifications"].childs()) {
                add<ProductInGameCurrencyLinkModel>(modification["ingame_price_modification"]);
                add<UDModification>(modification);
            }
        }
        (*this)[&Type::of<UDModification>()];
        (*this)[&Type::of<ProductModel>()];
        for (auto& product : answer["products"].childs()) add<ProductModel>(product);
        // Writing the texts here leaves the main thread only the catalogue's side to convert.
        for (auto& [type, models] : *this)
            for (auto& model : models) texts_[model.get()] = textOf(*model);
    }

    // Links and prices of these products that are not among them any more. A product may have got another id.
    GEModels oldLinks(const AbstractGEModelManager& catalogue) const {
        std::unordered_set<int> updated;
        for (auto& product : at(&Type::of<ProductModel>())) {
            updated.insert(product->id);
            // If a product had id 5 and now has 9, both count as updated. A link of product 5 that
            // is missing from the answer is thus found as well.
            if (auto old = catalogue.getModel<ProductModel>(product->name())) updated.insert(old->id);
        }
        GEModels old;
        for (const Type* type : links) {
            // Gathered for each type by itself, because a price and a link may bear the same id.
            std::unordered_set<int> present;
            for (auto& link : at(type)) present.insert(link->id);
            for (auto& link : catalogue.getModels(*type)) {
                int product = dynamic_cast<const IProductLinkModel&>(*link).getProductID();
                // Links of products that the answer doesn't name are left alone.
                if (updated.contains(product) && !present.contains(link->id)) old.push_back(link);
            }
        }
        return old;
    }

    // The routine's value. It compares some of them in each frame.
    Steplet areIn(const AbstractGEModelManager& catalogue) const {
        // The cheap tests come first. They also find what the catalogue has too much of, which the
        // loop below can't see, as it only walks through the answer's entities.
        bool areSame = at(&Type::of<ProductModel>()).size() == catalogue.getModels<ProductModel>().size() &&
                       oldLinks(catalogue).empty();
        int compared = 0;
        for (auto& [type, models] : *this)
            for (auto& model : models) {
                if (!areSame) break;
                // Pauses at every hundredth entity: 250 of them are spread over three frames.
                if (++compared % comparedInFrame == 0) co_yield nullptr;
                auto present = catalogue.getModelById(*type, model->id);
                areSame = present && textOf(*present) == texts_.at(model.get());
            }
        co_yield areSame;
    }

private:
    static constexpr int comparedInFrame = 100;
    static inline const std::array<const Type*, 3> links{&Type::of<ProductModificationLinkModel>(),
                                                         &Type::of<ProductInGameCurrencyLinkModel>(),
                                                         &Type::of<ProductPriceModel>()};

    const GEModelJsonModelProviderStrategy& strategyOf(const Type& type) const {
        // Reading and writing both choose here, so an entity and its stored counterpart are turned
        // into text in the same way.
        return &type == &Type::of<UDModification>() ? modifications_ : others_;
    }
    std::string textOf(const GEModel& model) const {
        return strategyOf(Type::of(model)).convertModelInJson(model).toString();
    }
    template<class T> void add(const JSONNode& json) {
        const Type& type = Type::of<T>();
        if (!JSONNumbers::parse<int>(json["id"])) throw Error("a " + type.name() + " has no id");
        (*this)[&type].push_back(std::static_pointer_cast<GEModel>(strategyOf(type).parseJson(json, type)));
    }

    const UDModification_Json_ModelProviderStrategy modifications_;
    const GEModelJsonModelProviderStrategy others_;
    // The plain pointers stay valid because the lists of this same object own the models.
    std::unordered_map<const GEModel*, std::string> texts_; // as they are stored
};

using Models = OrderedMap<const Type*, GEModels>;

void put(BaseGEModelManager& catalogue, const Models& models, bool replacesAll) {
    for (auto& [type, list] : models)
        catalogue.addOrUpdateModels(*type, list, replacesAll || type == &Type::of<ProductModel>());
    // Comes after the last type, when the entities that refer to each other are all in.
    catalogue.linkModels();
}

}

Steplet FocusGroupProductsUpdater::updateProducts(JSONNode answer) {
    auto catalogue =
        std::dynamic_pointer_cast<BaseGEModelManager>(D::i<AbstractGEManager>()->getModelManager());
    // Shared with the worker's job, so it lives until both are done with it.
    auto products = std::make_shared<Products>();
    Awaited<std::string> failure; // empty: it is read
    Workers::run([products, answer = std::move(answer)] { products->read(answer); },
                 [failure](const JobResult<std::monostate>& result) {
                     failure(result.error() ? result.error()->what() : "");
                 });
    co_yield failure;
    if (!failure->empty()) {
        DebugConsole::log("Failed to update products: " + *failure, LogType::Warning);
        // Callers read the last value yielded, so each way out yields its result just before it
        // ends.
        co_yield false;
        co_return;
    }
    Steplet comparison = products->areIn(*catalogue);
    co_yield comparison;
    if (comparison.current().as<bool>()) {
        co_yield true;
        co_return;
    }
    // From here to the call that saves nothing yields, so no frame gets to see a half-changed
    // catalogue.
    co_yield QuietMoment();
    Models old;
    // Has to precede put(), for this is what a failed save goes back to.
    for (auto& [type, models] : *products) old[type] = catalogue->getModels(*type);
    // Asked while the catalogue still finds the old id of a product by its name; after put() that
    // could be the new one.
    for (auto& link : products->oldLinks(*catalogue)) catalogue->markModelForRemoving(link);
    put(*catalogue, *products, false);
    Awaited<bool> areSaved;
    catalogue->saveModels(areSaved);
    co_yield areSaved;
    if (!*areSaved) {
        // Here every type replaces what is there, not just the products, so that entities which
        // came with the answer don't stay behind.
        put(*catalogue, old, true);
        catalogue->saveModels();
    }
    co_yield *areSaved;
}

}
