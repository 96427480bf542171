// Layouts against the screens that show them.
#include "Package.h"

#include "engine/layout.h"
#include "engine/player.h"

namespace {

using namespace engine;
using Layouts = Package;

TEST_F(Layouts, ScreensFindTheirWidgets) {
    std::map<std::string, std::set<std::string>> widgets;  // by the source that opens the layouts
    const std::vector<std::string> layouts = packageFiles(".ExportJson");
    for (const auto& [opened, file] : mentions(R"re((?:openLayout\("|loadLayout\("ui/)(\w+))re")) {
        const std::string whole = "ui/" + opened + ".ExportJson";
        bool found = false;
        for (const std::string& layout : layouts)  // "map" + a number opens map1 and map2
            if (layout == whole || (!packageHas(whole) && layout.starts_with("ui/" + opened))) {
                for (const std::string& name : namesIn(layout)) widgets[file].insert(name);
                found = true;
            }
        EXPECT_TRUE(found) << file << " opens " << opened << ", which nobody has laid out";
    }
    for (const auto& [name, file] : mentions(R"re(\b(?:at|at<\w+>|press|closeOn)\("(\w+)"[,)])re"))
        if (const auto found = widgets.find(file); found != widgets.end()) {
            EXPECT_TRUE(found->second.contains(name)) << file << " looks for " << name;
        }
}

// Code shows these when their time comes; nothing hides them before.
TEST_F(Layouts, WhatComesLaterIsHidden) {
    Player player({.packageFolder = PACKAGE_FOLDER});
    for (const auto& [layout, widget] : std::map<std::string, std::string>{{"MainCity", "img_red"}, {"ui_prompt",
        "Panel_mop_up_count"}}) {
        Hold<Widget> root = loadLayout("ui/" + layout + ".ExportJson");
        const Widget* found = root ? root->find(widget) : nullptr;
        EXPECT_TRUE(found && !found->visible) << layout << ' ' << widget;
    }
}

}  // namespace
