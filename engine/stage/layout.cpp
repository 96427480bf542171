/*
 * Builds widgets from layout files and reads places out of maps. loadLayout parses the JSON, and
 * build makes a widget of the wanted kind, sets its size, looks up a setter for each other key and
 * then does the same for the children. mapPlaces stands apart and collects the places of the
 * objects in one group of an XML map. What the parsers or setters throw is caught in these two and
 * handed to fault; the caller then gets null or the places found so far.
 */
#include "engine/layout.h"

#include "engine/files.h"
#include "engine/scroll.h"
#include "engine/stage/loop.h"

#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <rapidxml/rapidxml.hpp>

namespace engine {

using Plan = nlohmann::json;

namespace {

template <class Kind> Widget& kind() { return make<Kind>(); }
const std::map<std::string, Widget& (*)(), std::less<>> kinds = {
    {"panel", kind<Panel>}, {"image", kind<Image>}, {"text", kind<Text>}, {"button", kind<Button>}, {"bar", kind<Bar>},
    {"slider", kind<Slider>}, {"field", kind<TypeField>}, {"scroll", kind<ScrollArea>},
    {"list", kind<ItemList>}, {"pages", kind<Pages>}};

using Setter = std::function<void(Widget& widget, const Plan& value)>;

// Sets a field, on widgets that have it.
template <class Value, class Kind> Setter field(Value Kind::*member) {
    return [member](Widget& widget, const Plan& value) {
        // A key meant for another kind of widget is passed over in silence. A value of the wrong
        // type throws, but only where the field exists.
        if (auto* own = as<Kind>(&widget)) own->*member = value.get<Value>();
    };
}
Setter picture(int state) {
    return [state](Widget& widget, const Plan& value) {
        inside::Stagehand::dress(widget, state, value.get_ref<const std::string&>());
    };
}
void setNineSlice(Widget& widget, const Plan& value) {
    if (auto* image = as<Image>(&widget)) image->nineSlice = value;
    if (auto* button = as<Button>(&widget)) button->nineSlice = value;
}
void setColour(Widget& widget, const Plan& value) {  // "FFF5DB"
    const unsigned long code = std::stoul(value.get_ref<const std::string&>(), nullptr, 16);
    // The casts keep the lowest 8 bits: FFF5DB gives 255, 245 and 219.
    widget.colour = {uint8_t(code >> 16), uint8_t(code >> 8), uint8_t(code)};
}
void setInner(Widget& widget, const Plan& value) {
    if (auto* area = as<ScrollArea>(&widget)) area->setInnerSize({value.at(0), value.at(1)});
}

const std::map<std::string, Setter, std::less<>> setters = {
    {"name", field(&Widget::name)}, {"tag", field(&Widget::tag)}, {"note", field(&Widget::note)},
    {"x", [](Widget& widget, const Plan& value) { widget.position.x = value; }},
    {"y", [](Widget& widget, const Plan& value) { widget.position.y = value; }},
    {"z", field(&Widget::z)}, {"rotation", field(&Widget::rotation)}, {"opacity", field(&Widget::opacity)},
    {"scale", [](Widget& widget, const Plan& value) { widget.scale = value.get<float>(); }},
    {"visible", field(&Widget::visible)}, {"touch", field(&Widget::touchable)}, {"enabled", field(&Widget::enabled)},
    {"grey", field(&Widget::grey)}, {"colour", setColour}, {"percent", field(&Widget::percent)},
    {"text", [](Widget& widget, const Plan& value) { widget.setText(value.get_ref<const std::string&>()); }},
    {"font", field(&Text::font)}, {"fontSize", field(&Text::fontSize)}, {"outline", field(&Text::outline)},
    {"alignX", field(&Text::alignX)}, {"alignY", field(&Text::alignY)},
    {"picture", picture(0)}, {"pressed", picture(1)}, {"knob", picture(1)}, {"nineSlice", setNineSlice},
    {"flipX", field(&Image::flipX)},
    {"growsWhenPressed", field(&Button::growsWhenPressed)}, {"clips", field(&Panel::clips)},
    {"sideways", field(&ScrollArea::sideways)}, {"gap", field(&ItemList::gap)}, {"inner", setInner}};

Widget& build(const Plan& plan) {
    // An unknown kind throws here and ends the whole layout, while an unknown key below goes to
    // fault.
    Widget& widget = kinds.at(plan.at("kind"))();
    // The size comes before all other settings. `w` needs `h` beside it; `h` alone is passed over.
    if (plan.contains("w")) widget.setSize({plan["w"], plan.at("h")});
    // The JSON library goes through the keys by alphabet, not as the file has them, so no setter
    // may count on another having run first.
    for (const auto& [key, value] : plan.items()) {
        if (key == "kind" || key == "w" || key == "h" || key == "children") continue;
        if (const auto setter = setters.find(key); setter != setters.end()) setter->second(widget, value);
        else fault("%s: a layout has no \"%s\"", widget.name, key);
    }
    if (plan.contains("children"))
        for (const Plan& child : plan["children"]) widget.add(build(child));
    return widget;
}

}  // namespace

Widget* loadLayout(std::string_view file) {
    const auto bytes = Files::read(std::string(file));
    if (!bytes) return fault("no layout %s", file), nullptr;
    try {
        return &build(Plan::parse(*bytes));
    } catch (const std::exception& wrong) {
        return fault("%s: %s", file, wrong.what()), nullptr;
    }
}

std::vector<Point> mapPlaces(std::string_view file, std::string_view group) {
    std::vector<Point> places;
    auto bytes = Files::read(std::string(file));
    if (!bytes) return fault("no map %s", file), places;
    const auto value = [](const auto* node, const char* name) {
        const auto* found = node->first_attribute(name);
        // A missing attribute reads as empty text, which atoi below turns into 0.
        return found ? found->value() : "";
    };
    try {
        rapidxml::xml_document<> document;
        // The parser writes into the text and its nodes point there, so `bytes` cannot be const
        // and must outlive `document`.
        document.parse<0>(bytes->data());
        const auto* map = document.first_node("map");
        const auto* one = map ? map->first_node("objectgroup") : nullptr;
        for (; one; one = one->next_sibling("objectgroup")) {
            if (group != value(one, "name")) continue;
            // atoi drops fractions: 12.7 becomes 12.
            for (const auto* object = one->first_node("object"); object; object = object->next_sibling("object"))
                places.push_back({float(std::atoi(value(object, "x"))), float(std::atoi(value(object, "y")))});
            // Only the first group of this name counts. If there is none, the answer is empty,
            // without a fault.
            break;
        }
    } catch (const std::exception& wrong) {
        fault("%s: %s", file, wrong.what());
    }
    return places;
}

}  // namespace engine
