/*
 * Loads a map's template, puts a copy of it in place of the current one, and fits the camera's
 * bounds and size to it.
 */
#include "game/map/WorldMapController.h"

#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "game/map/WorldMapItem.h"
#include "game/ui/resources/AssetbundleLoader.h"

COMPONENT(WorldMapController);

void WorldMapController::InitMap(int mapId) {
  AssetbundleLoader::Instance().LoadMapTemplate(
      mapId, {this, [this, mapId](const Node* found) {
                if (!found) return Log::Error("Map " + std::to_string(mapId) + "NULL");
                // Only now, with the new template at hand, is the old street given up.
                World::Destroy(currentMap);
                currentMap = World::Instantiate(*found, mapRoot.Get());
                currentMap->SetLocalPosition({});
                currentMap->SetActive(true);
                auto* item = currentMap->GetComponent<WorldMapItem>();
                MapCameraController* camera = MapCameraController::Instance();
                // The street stays in view even when the camera cannot be fitted to it.
                if (!item || !camera) return;
                camera->SetBound(item->GetTopBound(), item->GetBottomBound(), item->GetRightBound(),
                                 item->GetLeftBound());
                camera->UpdateScreenSize(item->default_scale);
              }});
}
