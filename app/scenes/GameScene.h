// The app's scenes. The SceneTransitionSettings say which file stands behind each. A new game needs no name here: it is an
// OtherGame.
#pragma once
#include "engine/base/Names.h"

namespace app {

// The catalog of the running app is CindralTileCatalog.
NAMED_ENUM(GameScene, Start = 0, Loading = 1, TileCatalog = 3, FunnyMath = 4, Reading = 6, Syntax = 8, Match2 = 10, Fishing = 11,
           Barrels = 12, Cats = 13, Mammoths = 14, Basketball = 15, Clouds = 16, RoadCrossing = 17, SpeechRecognition = 18,
           Cats2 = 19, memory = 20, MatchOne = 21, Balloons = 22, animalpuzzle = 23, WebGL = 25, Dig_2_0_RootScene = 26,
           Maze_2_0_RootScene = 27, Reading_4_0_RootScene = 28, Vellicor_RootScene = 29, Mosaic_scene = 30, Blocks_RootScene = 31,
           Dots_RootScene = 32, RuziriRurevo_2_0_RootScene = 33, MetaRootScene = 34, GravikChef_2_0_RootScene = 35,
           IslandScene = 36, Sandbox_1_0_RootScene = 37, Fairytales_RootScene = 38, Math_cindral_RootScene = 39,
           Mirror_RootScene = 40, Diner_RootScene = 41, Cats_3_RootsScene = 42, GameMap_RootsScene = 43, Bridges_RootScene = 44,
           Music_GameScene = 45, ConstructorRoot = 46, TractorRoot = 47, CindralTileCatalog = 48, KovinksRoot = 49,
           VelmiraRoot = 50, PomkoRoot = 51, TindrelsRoot = 52, OtherGame = 53);

NAMED_ENUM(LoadSceneMode, Single, Additive);

}
