// The bands of depth, from back to front. Within a band, what is higher on the screen is in front.
#pragma once
#include "engine/base/Names.h"

namespace sandbox {

// Scenes name these for what things are held by; their own pictures lie at the numbers around them.
NAMED_ENUM(SortOrder, TreeAttachment = -49, CartAttachment = -15, AttractionAttachment = 15, KittyNormal = 50, Toy = 60, Trash = 61,
           Food = 64, CarAttachment = 125, TreesAndStaticAttached = 201, TentAttachment = 203,
           FishingRodAttachable = 251, BoatAttachment = 305, BBQAttachment = 342, HammockAttachment = 347, BeachKittyNormal = 400,
           BeachToy = 459, BeachFood = 460, BeachTrash = 461, BeachCartAttachment = 465, Dragging = 9900);

}
