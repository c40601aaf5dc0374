/*
 * Hands the component types of canvases and touches to the caller's registry, grouped as touch
 * surfaces, frames and layouts, graphics, and things to operate. A further type needs its header
 * above and a place in one of these lists.
 */
#include "engine/canvas/CanvasComponents.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/DropDown.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Layouts.h"
#include "engine/canvas/Panel.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/TextField.h"
#include "engine/canvas/Toggle.h"
#include "engine/scene/Components.h"
#include "engine/touch/TouchArea.h"

namespace engine {

void AddCanvasComponents(Components& components) {
    components.Add<TouchArea, TouchRect>();
    components.Add<Canvas, CanvasGroup, Rect, RectClip, HorizontalLayout, VerticalLayout, GridLayout>();
    components.Add<Image, Panel, Label>();
    components.Add<Button, Slider, Toggle, TextField, DropDown, ScrollView>();
}

}
