#include "data/products/ProductImporter.h"

#include "core/util/StringTools.h"
#include "data/products/ProductNumbers.h"
#include "data/resources/ResourceUserData.h"

namespace game {

DESCRIBE(ProductImporter) { d.base<engine::Importer>(); }

namespace {

constexpr const char* database = "gems";

class ProductRows {
public:
    explicit ProductRows(std::vector<engine::Importer::Row>& rows) : rows_(rows) {}

    void add(const ProductText& product) {
        const std::string& name = product.name;
        auto* known = ProductNumbers::find(name);
        int id = known ? known->number : StringTools::idOf(name);
        put("products", id, Data::Map{{"name", name}});
        for (auto& thing : product.things) {
            auto [change, link] = putChange(known, name, thing.resource, thing, thing.amount);
            put("product_modifications", link, Data::Map{{"product_id", id}, {"modification_id", change}});
        }
        if (auto& price = product.price) {
            auto [change, link] = putChange(known, name, "price", *price, -price->amount);
            put("product_ingame_prices", link,
                Data::Map{{"name", name + "_price"}, {"product_id", id}, {"modification_id", change}});
        }
        for (auto& [currency, amount] : product.money)
            put("product_prices", StringTools::idOf(name + "_" + currency),
                Data::Map{{"product_id", id}, {"currency", currency}, {"price", amount}});
    }

private:
    // Gives the numbers of the change and of what ties it to the product.
    std::pair<int, int> putChange(const ProductNumbers* product, const std::string& productName,
                                  const std::string& what, const ProductText::Thing& thing, int amount) {
        auto cells = [&](const std::string& name) {
            return Data::Map{{"name", name},
                             {"model_name", "resource"},
                             {"field_name", thing.isUnlimited ? ResourceUserData::infiniteUntilFieldName
                                                              : ResourceUserData::valueFieldName},
                             {"model_id", thing.resource},
                             {"field_delta", amount}};
        };
        std::string name = productName + "_" + what;
        int id = StringTools::idOf(name);
        auto* known = product ? product->part(what) : nullptr;
        // The rewards of all days share the row of their gold, until one gives another amount.
        if (known && known->change &&
            tryPut("modifications", known->change, cells(known->name.empty() ? name : known->name)))
            return {known->change, known->link};
        put("modifications", id, cells(name));
        return {id, known ? known->link : id};
    }

    void put(const std::string& table, int id, const Data& cells) {
        if (!tryPut(table, id, cells)) throw Error("another product has its number: choose another name");
    }

    // False when the number belongs to a row that says something else.
    bool tryPut(const std::string& table, int id, Data cells) {
        auto [first, isNew] = known_.emplace(std::pair(table, id), cells);
        if (!isNew) return first->second == cells;
        cells.add("id", id);
        rows_.push_back({database, table, cells});
        return true;
    }

    std::vector<engine::Importer::Row>& rows_;
    std::map<std::pair<std::string, int>, Data> known_;
};

}

std::vector<ProductImporter::Table> ProductImporter::tables() const {
    return {
        {database, "products", "id:int,name,title,description,image"},
        {database, "modifications",
         "id:int,name,model_name,field_name,model_id,field_value:int,field_delta:int"},
        {database, "product_modifications", "id:int,product_id:int,modification_id:int"},
        {database, "product_ingame_prices", "id:int,name,product_id:int,modification_id:int"},
        {database, "product_prices", "id:int,product_id:int,currency,price"},
    };
}

void ProductImporter::join(std::vector<File>& files, const Content&) {
    std::map<std::string, std::string> places; // by name
    std::vector<Row> rows;
    ProductRows table(rows);
    for (File& file : files) {
        int row = 0;
        for (auto& line : Text::split(file.text, "\n")) {
            ++row;
            std::string text = Text::trim(line);
            if (text.empty() || text.starts_with('#')) continue;
            try {
                auto product = ProductText::read(text);
                std::string place = file.path + ", line " + std::to_string(row);
                if (auto [first, isNew] = places.emplace(product.name, place); !isNew)
                    throw Error("the name " + product.name + " is taken: " + first->second);
                for (auto& thing : product.things)
                    file.result.names.push_back({row, "resources", thing.resource});
                if (product.price) file.result.names.push_back({row, "resources", product.price->resource});
                table.add(product);
            } catch (const Error& error) {
                file.result.errors.push_back({row, error.what()});
            }
        }
        file.result.rows = std::exchange(rows, {});
    }
}

}
