/*
 * Shows the cut-in of a cast: a flash, a half picture that rushes in from the left, and the name
 * of the skill swelling over it. Five slots are filled in turn, so that a new cut-in can start
 * while the one before fades. When a picture has run to its end, the whole node is hidden and the
 * slots are free again.
 */
#include "battle/scene/SkillEffectAction.h"

#include "app/QvCommon.h"

#include <algorithm>

SkillEffectAction::SkillEffectAction() {
    m_flash = make<Figure>("tx_shifangay");
    add(m_flash);
    for (Slot& slot : m_slots) {
        slot.picture = make<Image>();
        slot.picture->anchor = {0.5f, 0};
        slot.name = make<Image>();
        slot.name->position = {70, 0};
        slot.name->opacity = 0;
        add(slot.picture);
        add(slot.name, 1);
    }
}

void SkillEffectAction::playSkillWithHero(int pictureId) {
    // With five busy slots, the last one is used again.
    const auto free = std::ranges::find(m_slots, false, &Slot::isBusy);
    Slot& slot = free != std::end(m_slots) ? *free : m_slots[4];
    const auto show = [pictureId](Image& image, const char* format) {
        const std::string file = "skill/effect/" + std::string(format) + std::to_string(pictureId) + ".png";
        QvCommon::AddSpriteResNameToOpenUi("WarScenceLayer", file);
        image.setPicture(file);
    };
    show(*slot.picture, "half_");
    show(*slot.name, "halftxt_");
    visible = true;
    m_flash->play("play");
    slot.isBusy = true;
    if (&slot != m_slots)  // the one before makes room
        for (Image* old : {(&slot - 1)->picture.get(), (&slot - 1)->name.get()}) {
            // This also drops the closing step of the older picture, which would hide the node and
            // free the slots in the middle of the new cut-in.
            old->stopActions();
            old->run(opacityTo(0, 0.1f));
        }
    playSkillIconAction(*slot.picture);
    playSkillNameAction(*slot.name);
}

void SkillEffectAction::playSkillIconAction(Image& picture) {
    // Runs from x -500 to -230, back to -240 and again to -230. The whole takes 0.83 seconds.
    picture.position = {-500, -65};
    picture.opacity = 255;
    picture.scale = 0.7f;  // as much as fits below the upper edge
    picture.run(delay(0.08f), goBy({270, 0}, 0.08f), goBy({-10, 0}, 0.04f), goBy({10, 0}, 0.04f), delay(0.38f),
                together(opacityTo(0, 0.21f), growTo(0.9f, 0.21f)), [this] {
                    visible = false;
                    for (Slot& slot : m_slots) slot.isBusy = false;
                });
}
void SkillEffectAction::playSkillNameAction(Image& name) {
    name.scale = 1.2f;
    // Takes 0.82 seconds, just less than the picture, whose end hides both.
    name.run(together(inTurn(opacityTo(150, 0.21f), opacityTo(255, 0.12f)),
                      inTurn(growTo(1.8f, 0.25f), growTo(1.05f, 0.08f))),
             growTo(1.25f, 0.08f), growTo(1.2f, 0.08f), delay(0.12f),
             together(opacityTo(0, 0.21f), growTo(1.6f, 0.21f)));
}
