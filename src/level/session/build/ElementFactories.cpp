/*
 * Gives a board its cell and block factories, with one inactive template object for each named
 * type. The classes come from those that name a type as their own, filled up with the plain class
 * for the remaining types of the model collection.
 */
#include "level/session/build/ElementFactories.h"

#include "core/registry/Subclasses.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/CellFactoryController.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

namespace {

// The classes of all types of elements: a plain one unless some class names the type as its own.
template<class Element, class Model> std::map<std::string, const Type*> classes() {
    auto classes = Subclasses<Element>::by(elementType);
    // emplace leaves existing keys alone, so a class that names the type wins over the plain one.
    for (auto& model : InGameModelsCollection::instance().getTypeModelCollection<Model>())
        classes.emplace(model->type, &Type::of<Element>());
    return classes;
}

template<class T> Ref<T> makeTemplate(const std::string& name, const Type& type, const Ref<SceneNode>& home) {
    auto node = SceneNode::create(name, home);
    // Switched off before the component is added, so that the template's component isn't added to
    // an active node.
    node->setActive(false);
    node->add(type);
    return node->get<T>();
}

}

void addElementFactories(const Ref<SceneNode>& board) {
    auto home = SceneNode::create("Templates", board);
    home->setActive(false);

    auto cells = board->add<CellFactoryController>();
    for (auto& [type, made] : classes<Cell, CellModel>())
        cells->cellFactories.push_back({type, makeTemplate<Cell>(type, *made, home)});

    auto blocks = board->add<BlockFactoryController>();
    auto& factories = blocks->blockFactories;
    for (auto& [name, made] : classes<Block, BlockModel>()) {
        auto words = Text::split(name, "/"); // the type, and perhaps a view
        // A name such as "box/red" gives the type "box" with the view "red"; plain "box" gives no
        // views.
        std::vector<std::string> views(words.begin() + 1, words.end());
        auto block = makeTemplate<Block>(name, *made, home);
        // The map is sorted, so "box" comes before "box/red"; inserting at the front turns this
        // round.
        factories.insert(factories.begin(), {words[0], views, block}); // single views before their type
    }
}

}
