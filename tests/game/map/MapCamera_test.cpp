/*
 * Resizes the window around a map camera and checks that half the visible width stays within the
 * bound of 12.
 */
#include <gtest/gtest.h>

#include "engine/canvas/Screen.h"
#include "game/map/MapCameraController.h"
#include "tests/Play.h"

TEST(MapCamera, ShowsNothingBeyondThePictureInAWindowOfAnyShape) {
  EngineTest engine;
  Node* node = Node::Create("camera", &World::SceneRoot());
  auto* camera = node->AddComponent<Camera>();
  auto* controller = node->AddComponent<MapCameraController>();
  controller->mapCamera = camera;
  controller->SetBound(6, -6, 12, -12);
  controller->UpdateScreenSize(6);
  for (int width : {1280, 2000, 600, 1280}) {
    Screen::SetSize(width, 720);
    // The step lets the controller react. At 2000 x 720 a size of 6 would reach 6 * 2.78 = 16.7 to
    // the side, so it has to shrink to about 4.3.
    App::Step(0.01);
    EXPECT_LE(camera->orthographicSize * Screen::Aspect(), 12.001f) << width;
  }
  EXPECT_EQ(camera->orthographicSize, 6);  // as large as asked, once there is room again
}
