/*
 * Plays a comic of five pages and then goes to the main city. GotoStoryStep() builds the page that
 * m_step names and sets a timer for nextStep(), which counts on and calls it again; the last page
 * leaves by itself before its time is up. A page is a node of its own whose pictures start hidden
 * or still and move after delays counted from the turn of the page. The layout, background and
 * curtain stay for all pages, and only m_page is exchanged.
 */
#include "scenes/login/StorySceneLayer.h"

#include "app/LocalUserDataManger.h"
#include "battle/scene/WarScenceLayer.h"
#include "engine/figure.h"
#include "engine/layout.h"
#include "engine/sound.h"
#include "engine/stage.h"
#include "state/Shorthand.h"
#include "ui/NewHandManger.h"
#include "ui/UIOpenManager.h"

static constexpr const char* resources = "StroryScenceLayer";

// Grows a little past full size and settles back. Bundled into one action, it can follow a delay
// in run().
static Action pop() { return inTurn(show(), growTo(1.1f, 0.1f), growTo(1, 0.05f)); }

StorySceneLayer* StorySceneLayer::create() {
    auto& layer = make<StorySceneLayer>();
    return layer.init() ? &layer : nullptr;
}

bool StorySceneLayer::init() {
    if (NewHandManger::sharedNewHandManger()->m_isSkipStory) {
        // Put off by a timer, because the layer is not on a scene yet while init() runs. The
        // result is true, since create() would otherwise return null.
        after(0, &GotoMaincity);
        return true;
    }
    for (const char* sheet : {"story0", "story1"}) QvCommon::AddSpriteFramesWithFile(sheet, false);
    Music::play("sound/comic_bgm.mp3");
    // The comic plays at a volume of 1; onExit() applies the volume again without that number.
    LocalUserDataManger::shareLocalUserDataManger()->applyVolume(1);
    const Size view = Stage::visible();
    // In coordinates of the layout, which is 720 wide and centred in the view. In a view 960 wide
    // it begins at 120, so its 360 lies at 480, the middle.
    m_centre = {360, view.height / 2};

    m_curtain = make<Shade>(black, 255, view);
    add(m_curtain, 100);
    m_layout = loadLayout("ui/gameJuqing.ExportJson");
    if (!m_layout) return false;
    m_layout->name = "rootlayer";
    m_layout->position.x = (view.width - 720) / 2;
    m_layout->at("Label_4").visible = false;
    m_layout->at("story_label").setText("");
    add(m_layout, 1);

    auto& background = make<Image>("story_0.png");
    background.position = m_centre;
    // Only ever enlarged: a picture 720 wide in a view of 960 is scaled by 1.33, and in a narrower
    // view it keeps its size.
    background.scale = std::max(1.f, view.width / background.size().width);
    m_layout->add(background, -2);
    m_background = background;

    auto& skip = make<Image>("story/ui_tiaoguojq.png");
    skip.name = "skip";
    // Measured from whichever right edge comes first, that of the layout or that of the view. In a
    // view 600 wide this is 360 + 300 = 660 instead of 720, so the button stays visible.
    skip.position = {std::min(720.f, 360 + view.width / 2) - skip.size().width / 2 - 50, skip.size().height / 2 + 30};
    skip.touchable = true;
    skip.onTouch = [](Widget&, TouchPhase phase) {
        if (phase == TouchPhase::Ended) GotoMaincity();
    };
    m_layout->add(skip, 1);
    after(0, &StorySceneLayer::GotoStoryStep);
    return true;
}

void StorySceneLayer::onExit() {
    Node::onExit();
    LocalUserDataManger::shareLocalUserDataManger()->applyVolume();
}

Image& StorySceneLayer::picture(Node& page, const char* file, Point place) {
    QvCommon::AddSpriteResNameToOpenUi(resources, file);
    auto& image = make<Image>(file);
    image.position = place;
    page.add(image);
    return image;
}

Node& StorySceneLayer::figure(Node& page, const char* name, Point place) {
    QvCommon::AddArmatureResToOpenUi(resources, name, 2);
    auto& figure = make<Figure>(name);
    figure.position = place;
    // Hidden until the page's own action shows it at the right moment.
    figure.visible = false;
    page.add(figure);
    return figure;
}

void StorySceneLayer::GotoStoryStep() {
    using Page = void (StorySceneLayer::*)(Node&);
    // Seconds and builder of each page, indexed by m_step. A further page needs an entry here, a
    // background picture with its number and a higher modulus in nextStep().
    static const struct { float seconds; Page build; } pages[] = {{8, &StorySceneLayer::dragonPage},  {7, &StorySceneLayer::monstersPage},
                                                                  {6, &StorySceneLayer::heroesPage},  {12, &StorySceneLayer::newsPage},
                                                                  {6, &StorySceneLayer::stampPage}};
    log("step = %d", m_step);
    m_background->setPicture("story_" + std::to_string(m_step) + ".png");
    ShowBlackScreen();
    // The old page takes its nodes and their actions with it, so none of them runs on into the new
    // one.
    if (m_page) m_page->leave();
    m_page = make<Node>();
    m_layout->add(m_page);
    const Page build = pages[m_step].build;
    (this->*build)(*m_page);
    after(pages[m_step].seconds, &StorySceneLayer::nextStep);
}
void StorySceneLayer::ShowBlackScreen() {
    m_curtain->visible = true;
    // Set back each time, as the last fade has brought it down to 0. The delays of the pages are
    // chosen with these three seconds of fading in mind.
    m_curtain->opacity = 255;
    m_curtain->run(opacityTo(0, 3));
}
void StorySceneLayer::nextStep() {
    m_step = (m_step + 1) % 5;
    GotoStoryStep();
}

// The pictures on both sides of the dragon bob, and its eyes open.
void StorySceneLayer::dragonPage(Node& page) {
    const float half = Image("story/01a_03.png").size().width / 2;
    // The side pictures reach 30 under or over the middle one: if that is 400 wide, they lie 170
    // to the left and right of the centre.
    const Point left = m_centre + Point{30 - half, 0}, right = m_centre + Point{half - 30, 0};
    Image* const sides[] = {&picture(page, "story/01a_02.png", left), &picture(page, "story/01a_05.png", right)};
    // Added between the two pairs, so that the dragon lies over the sides and under the fronts.
    picture(page, "story/01a_03.png", m_centre);
    Image* const fronts[] = {&picture(page, "story/01a_01.png", left), &picture(page, "story/01a_04.png", right)};
    for (int side = 0; side < 2; ++side)
        for (Image* one : {sides[side], fronts[side]}) {
            // The two sides start in opposite directions. Each move is followed by its reverse, so
            // the pictures do not drift.
            const Point way{0, side ? -10.f : 10.f};
            one->run(delay(3), forEver(goBy(way, 0.5f), goBy(way * -1, 0.5f)));
        }
    Node& eyes = figure(page, "tx_eyesopen", m_centre + Point{0, 50});
    eyes.run(delay(2.5f), show(), [](Node& it) { as<Figure>(&it)->play("eyesopen"); }, delay(1), [](Node& it) { as<Figure>(&it)->play("flash"); });
}

void StorySceneLayer::monstersPage(Node& page) {
    Node& army = figure(page, "tx_comicP2_ico", {350, 660});
    // Plays from second 3 to second 5, when the leader below pops up.
    army.run(delay(3), show(), [](Node& it) { as<Figure>(&it)->play(0); }, delay(2), [](Node& it) { as<Figure>(&it)->stopPlaying(); });
    Image& leader = picture(page, "story/02a_02.png", m_centre + Point{75, -250});
    leader.visible = false;
    leader.run(delay(5), pop());
}

void StorySceneLayer::heroesPage(Node& page) {
    Image& heroes = picture(page, "story/03a_02.png", m_centre - Point{80, 300});
    heroes.visible = false;
    heroes.run(delay(4), pop());
}

// A sheet of paper flies near and unrolls: the news run through its dark middle.
void StorySceneLayer::newsPage(Node& page) {
    const Point place{m_centre.x, Stage::visible().height - 173};
    // The effect covers the unrolling: it hides at 3 + 1.2 = 4.2 seconds, just when the banner
    // pops up and the text starts.
    figure(page, "tx_TV", place).run(delay(3), show(), [](Node& it) { as<Figure>(&it)->play(0); }, delay(1.2f), hide());
    Image& banner = picture(page, "story/04a_01.png", place);
    banner.visible = false;
    constexpr float edge = 36;
    const Size middle{banner.size().width - 2 * edge, banner.size().height};
    auto& panel = make<Panel>(middle);
    // Clipping keeps the text inside the middle: a banner 600 wide leaves 600 - 2 * 36 = 528 for
    // it.
    panel.clips = true;
    panel.position = {edge, 0};
    banner.add(panel);
    auto& line = make<Text>(words(10384), 32, "mnjzy.ttf");
    line.anchor = {0, 0.5f};
    line.position = {middle.width, middle.height / 2};
    panel.add(line);
    banner.run(delay(4.2f), pop());
    // The text starts at the right end of the panel and its way is the panel's width plus its own.
    // As the time is fixed, a longer text runs faster.
    line.run(delay(4.2f), goBy({-middle.width - line.size().width, 0}, 10));
}

void StorySceneLayer::stampPage(Node& page) {
    Image& stamp = picture(page, "story/zhang.png", m_centre + Point{150, -300});
    stamp.visible = false;
    stamp.scale = 3;
    // The stamp falls from three times its size. The sequence takes 4 + 0.2 + 0.05 + 1 = 5.25
    // seconds, less than the page's 6, so the city is called before nextStep() can start over at
    // the first page.
    stamp.run(delay(4), show(), [] { Sound::play("sound/stamp_bgm.mp3"); }, growTo(0.9f, 0.2f), growTo(1, 0.05f), delay(1), [] { GotoMaincity(); });
}

// --- the end

void StorySceneLayer::gotoStoryWar() {
    log("go to war scene!");
    NewHandManger::sharedNewHandManger()->beginLessons();
    auto& scene = make<Scene>();
    scene.add(WarScenceLayer::createWarWithMapID(1, StoryWar));
    Stage::show(scene);
}

// Static, so the callbacks can use it without holding the layer. The scene is emptied on the way,
// so a caller must not touch the layer afterwards.
void StorySceneLayer::GotoMaincity() {
    NewHandManger::sharedNewHandManger()->beginLessons();
    QvCommon::LoadingScene(SceneMainCity, 0, 0, true);
}
