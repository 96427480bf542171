/*
 * Reads JSON files and builds widgets from them. loadLayout() gets a plan from readPackage() and
 * gives it to build(), which calls itself for the children and returns the topmost widget. That
 * widget is not on stage yet.
 */
#include "engine/stage/package.h"

#include "engine/files.h"
#include "engine/layout.h"
#include "engine/scroll.h"

#include <map>

namespace engine {

nlohmann::json readPackage(const std::string& file) {
    const auto bytes = Files::read(file);
    // With `false` the parser marks bad input as discarded instead of throwing; the next line
    // turns that into null, the same as for a missing file.
    auto read = bytes ? nlohmann::json::parse(*bytes, nullptr, false) : nlohmann::json();
    return read.is_discarded() ? nlohmann::json() : read;
}

template <class Kind> static Widget& kind() { return make<Kind>(); }

static Widget& build(const nlohmann::json& plan) {
    static const std::map<std::string, Widget& (*)()> kinds = {
        {"panel", kind<Panel>}, {"button", kind<Button>}, {"image", kind<Image>}, {"text", kind<Text>}, {"bar", kind<Bar>},
        {"slider", kind<Slider>}, {"tick", kind<TickBox>}, {"scroll", kind<ScrollArea>}, {"list", kind<ItemList>}};
    // No kind means a panel. An unknown one makes at() throw std::out_of_range, which leaves
    // loadLayout() as well.
    Widget& widget = kinds.at(plan.value("kind", "panel"))();
    widget.name = plan.value("name", "");
    // The widget's own value is the default, so a plan without the key keeps what the kind has
    // set.
    widget.tag = plan.value("tag", widget.tag);
    widget.position = {plan.value("x", 0.f), plan.value("y", 0.f)};
    // A plan that gives "w" must give "h" too: reading a missing key of a const object is
    // undefined.
    if (plan.contains("w")) widget.setSize({plan["w"], plan["h"]});
    widget.visible = plan.value("visible", true);
    widget.touchable = plan.value("touch", widget.touchable);
    widget.setText(plan.value("text", ""));
    widget.setPicture(plan.value("picture", ""));
    for (const auto& child : plan.value("children", nlohmann::json::array())) widget.add(build(child));
    return widget;
}

Widget* loadLayout(std::string_view file) {
    const auto plan = readPackage(std::string(file));
    if (!plan.is_null()) return &build(plan);
    fault("no layout %s", file);
    return nullptr;
}

}  // namespace engine
