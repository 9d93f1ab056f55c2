#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class ContentBundle;

// Finds an asset by its name: first among the application's own resources, by path, then in the open bundles, by plain name.
// "drovane/vehicles:01_DV_battle" looks in one bundle only.
namespace Assets {
struct Found {
    std::string file;  // for messages: "drovane/vehicles:01_DV_battle.template"
    std::string bytes;
};

void Open(std::string bundleName, std::shared_ptr<const ContentBundle> bundle);
void Close(const std::string& bundleName);

std::optional<Found> Read(std::string_view name, std::string_view type);  // none when missing; throws ContentError when damaged
bool Has(std::string_view name, std::string_view type);
std::vector<std::string> Names(const std::string& bundleName, std::string_view type);  // of an open bundle's assets
}

// Gives the same asset for the same name as long as anybody holds it.
template <class T>
class AssetCache {
public:
    template <class Make>
    std::shared_ptr<T> Get(const std::string& name, const Make& make) {
        if (std::shared_ptr<T> known = assets[name].lock()) return known;
        std::shared_ptr<T> made = make();
        assets[name] = made;
        return made;
    }

private:
    std::map<std::string, std::weak_ptr<T>> assets;
};
