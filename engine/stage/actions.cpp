/*
 * Builds recipes of steps and carries them out on nodes, frame by frame. The functions at the top
 * give an Action, a shared row of steps that is only read once it runs. Actions::start pairs such
 * a row with a node and with progress of its own, and puts the run into m_fresh. admit moves it to
 * m_running, step moves it on through the recursive advance, and sweep drops what has ended.
 * Ending a run only clears its node, so it may happen in the midst of a step.
 */
#include "engine/stage/actions.h"

#include "engine/stage/loop.h"

#include <algorithm>

namespace engine {

namespace {
enum class Kind : uint8_t {
    Wait, Call, Go, Hop, Curve, Scale, Turn, Fade, Flicker, Show, Hide, Leave, InTurn, Together, Repeat
};
constexpr float tolerance = 1e-5f;
constexpr float busy = -1;  // in place of the time left over
}  // namespace

// A recipe is one row of steps; the parts of a step follow it.
struct Action::Step {
    Kind kind;
    bool relative = false;
    uint16_t size = 1;  // with its parts
    int count = 0;
    float seconds = 0;
    float rate = 1;
    float height = 0;
    Point way{}, firstPull{}, secondPull{};
    Handler<void(Node&)> function{};
};

struct Recipe {
    static Action of(Action::Step step) {
        Action action;
        action.m_steps = std::make_shared<std::vector<Action::Step>>(1, std::move(step));
        return action;
    }
    // Example: a Wait and then a Together of Show and Hide, in turn, give the row InTurn, Wait,
    // Together, Show, Hide with the sizes 5, 1, 3, 1, 1. An index plus the size found there
    // therefore leads to the next part, past all that lies within.
    static Action of(Kind kind, int count, std::initializer_list<Action> parts) {
        auto steps = std::make_shared<std::vector<Action::Step>>(1, Action::Step{.kind = kind, .count = count});
        for (const Action& part : parts)
            if (part.m_steps) steps->insert(steps->end(), part.m_steps->begin(), part.m_steps->end());
        steps->front().size = uint16_t(steps->size());
        Action action;
        action.m_steps = std::move(steps);
        return action;
    }
    static Action eased(const Action& move, float rate) {
        auto steps = move.m_steps ? *move.m_steps : std::vector<Action::Step>();
        // Parts inside get the rate too, each over its own length, and a rate set before is
        // replaced. The copy is a new row, so stopping `move` does not stop it.
        for (Action::Step& step : steps) step.rate = rate;
        Action action;
        action.m_steps = std::make_shared<std::vector<Action::Step>>(std::move(steps));
        return action;
    }
};

Action::Action(Handler<void(Node&)> function)
    : Action(Recipe::of({.kind = Kind::Call, .function = std::move(function)})) {}
Action delay(float seconds) { return Recipe::of({.kind = Kind::Wait, .seconds = seconds}); }
Action goTo(Point place, float seconds) { return Recipe::of({.kind = Kind::Go, .seconds = seconds, .way = place}); }
Action goBy(Point way, float seconds) {
    return Recipe::of({.kind = Kind::Go, .relative = true, .seconds = seconds, .way = way});
}
Action hopTo(Point place, float height, int hops, float seconds) {
    return Recipe::of({.kind = Kind::Hop, .count = hops, .seconds = seconds, .height = height, .way = place});
}
Action hopBy(Point way, float height, int hops, float seconds) {
    return Recipe::of({.kind = Kind::Hop, .relative = true, .count = hops, .seconds = seconds, .height = height,
                       .way = way});
}
Action curveBy(Point first, Point second, Point way, float seconds) {
    return Recipe::of({.kind = Kind::Curve, .relative = true, .seconds = seconds, .way = way, .firstPull = first,
                       .secondPull = second});
}
Action gatherSpeed(Action move, float rate) { return Recipe::eased(move, rate); }
Action growTo(Scale scale, float seconds) {
    return Recipe::of({.kind = Kind::Scale, .seconds = seconds, .way = {scale.x, scale.y}});
}
Action turnBy(float degrees, float seconds) {
    return Recipe::of({.kind = Kind::Turn, .relative = true, .seconds = seconds, .way = {degrees, 0}});
}
Action opacityTo(int opacity, float seconds) {
    return Recipe::of({.kind = Kind::Fade, .seconds = seconds, .way = {float(opacity), 0}});
}
Action flicker(int times, float seconds) {
    return Recipe::of({.kind = Kind::Flicker, .count = times, .seconds = seconds});
}
Action show() { return Recipe::of({.kind = Kind::Show}); }
Action hide() { return Recipe::of({.kind = Kind::Hide}); }
Action leaveParent() { return Recipe::of({.kind = Kind::Leave}); }

Action inside::inTurn(std::initializer_list<Action> steps) {
    return steps.size() == 1 ? *steps.begin() : Recipe::of(Kind::InTurn, 0, steps);
}
Action inside::together(std::initializer_list<Action> steps) { return Recipe::of(Kind::Together, 0, steps); }
Action inside::repeated(int count, const Action& steps) { return Recipe::of(Kind::Repeat, count, {steps}); }

struct Actions::Progress {  // of one step
    double done = 0;  // seconds
    Point from;
    int at = 0;  // in turn: parts passed; repeat: rounds done
    bool begun = false, over = false;
};

struct Actions::Run {
    Node* node;  // null: ended
    int tag;
    std::shared_ptr<const std::vector<Action::Step>> steps;
    std::unique_ptr<Progress[]> progress;
};

Actions::Actions() = default;
Actions::~Actions() = default;

void Actions::start(Node& node, const Action& action, int tag) {
    if (!action.m_steps || action.m_steps->empty()) return;
    // The same action never runs twice on a node: the former run ends where it is. Actions built
    // separately have different rows and run side by side, even with equal values.
    stop(node, action);
    // Not into m_running: a call within a step may start actions, and a growing list would move
    // the run that advance holds by reference.
    m_fresh.push_back({&node, tag, action.m_steps, std::make_unique<Progress[]>(action.m_steps->size())});
    ++inside::Keeper::life(node).errands;
}

template <class Matches> void Actions::end(const Object& node, Matches matches) {
    // errands counts the node's runs that have not ended, in both lists. Whoever clears run.node
    // must lower it, and just once.
    if (!inside::Keeper::life(node).errands) return;
    for (auto* list : {&m_running, &m_fresh})
        for (Run& run : *list)
            if (run.node == &node && matches(run)) {
                --inside::Keeper::life(node).errands;
                run.node = nullptr;
                m_ended = true;
            }
}
void Actions::stop(const Node& node, const Action& action) {
    end(node, [&](const Run& run) { return run.steps == action.m_steps; });
}
void Actions::stop(const Node& node, int tag) {
    end(node, [&](const Run& run) { return run.tag == tag; });
}
void Actions::stopAll(const Object& node) {
    end(node, [](const Run&) { return true; });
}

void Actions::admit() {
    auto fresh = std::exchange(m_fresh, {});
    for (Run& run : fresh)
        if (run.node) m_running.push_back(std::move(run));
}

// Answers the time left over once the step has ended, else `busy`. A run may be ended by its own calls.
float Actions::advance(Run& run, int at, float seconds) {
    const Action::Step& step = (*run.steps)[size_t(at)];
    Progress& own = run.progress[size_t(at)];
    Node& node = *run.node;
    const auto sizeOf = [&](int part) { return int((*run.steps)[size_t(part)].size); };

    switch (step.kind) {
    case Kind::InTurn:
        while (own.at + 1 < step.size) {
            const int part = at + 1 + own.at;
            // What a part leaves over goes to the next in the same frame: a Wait of 0.05 s in a
            // frame of 0.08 s leaves 0.03 s for the move after it.
            seconds = advance(run, part, seconds);
            // Once run.node is null the node must not be touched, so this comes before the look at
            // node.paused.
            if (seconds < 0 || !run.node) return busy;
            own.at += sizeOf(part);
            if (node.paused && own.at + 1 < step.size) return busy;  // paused by its own call: goes on from here
        }
        return seconds;
    case Kind::Together: {
        // Each part gets the whole frame, and the smallest rest counts, that of the part that
        // ended last. Parts of 0.1 and 0.3 s in a frame of 0.35 s leave 0.25 and 0.05 s, so 0.05 s
        // is handed on.
        float left = seconds;
        bool over = true;
        for (int part = at + 1; part < at + step.size; part += sizeOf(part)) {
            if (run.progress[size_t(part)].over) continue;
            const float rest = advance(run, part, seconds);
            if (!run.node) return busy;
            if (rest < 0) over = false;
            else run.progress[size_t(part)].over = true, left = std::min(left, rest);
        }
        return over ? left : busy;
    }
    case Kind::Repeat:
        if (step.size == 1) return seconds;
        for (;;) {
            const float rest = advance(run, at + 1, seconds);
            if (rest < 0 || !run.node) return busy;
            if (step.count && ++own.at >= step.count) return rest;
            // Clears the parts but not the Repeat's own count of rounds. The parts take their
            // start values anew, so a relative move goes on from where the last round ended.
            std::fill_n(&run.progress[size_t(at) + 1], step.size - 1, Progress());
            // A count of 0 repeats for ever, and a round that used no time would then keep this
            // loop from ending. Counted rounds may all run in one frame.
            if (node.paused || (!step.count && rest >= seconds)) return busy;  // what takes no time: once a frame
            seconds = rest;
        }
    case Kind::Call: callGame([&] { step.function(node); }); return seconds;
    case Kind::Show: node.visible = true; return seconds;
    case Kind::Hide: node.visible = false; return seconds;
    case Kind::Leave: node.leave(); return seconds;
    default: break;
    }

    // The start values are taken when the step's turn comes, not in start, since steps before it
    // may have moved the node.
    if (!own.begun) {
        own.begun = true;
        switch (step.kind) {
        case Kind::Scale: own.from = {node.scale.x, node.scale.y}; break;
        case Kind::Turn: own.from.x = node.rotation; break;
        case Kind::Fade: own.from.x = float(node.opacity); break;
        default: own.from = node.position;
        }
    }
    own.done += seconds;
    const bool over = own.done + tolerance >= step.seconds;
    float t = over ? 1 : float(own.done / step.seconds);
    if (step.rate != 1) t = std::pow(t, step.rate);
    const Point to = step.relative ? own.from + step.way : step.way;
    const Point now = own.from + (to - own.from) * t;

    switch (step.kind) {
    case Kind::Go: node.position = now; break;
    case Kind::Hop: {
        const float hop = std::fmod(t * float(step.count), 1.0f);
        // Each hop is a parabola, highest in its middle. With 2 hops of height 40, t = 0.125 gives
        // hop = 0.25 and 40 * 4 * 0.25 * 0.75 = 30 above the straight way.
        node.position = {now.x, now.y + (over ? 0 : step.height * 4 * hop * (1 - hop))};
        break;
    }
    case Kind::Curve: {
        const float u = 1 - t;
        node.position = own.from + step.firstPull * (3 * u * u * t) + step.secondPull * (3 * u * t * t) +
                        step.way * (t * t * t);
        break;
    }
    case Kind::Scale: node.scale = {now.x, now.y}; break;
    case Kind::Turn: node.rotation = now.x; break;
    case Kind::Fade: node.opacity = int(std::lround(now.x)); break;
    // Hidden in the first half of each flicker, seen in the second; at the end visible, even if it
    // was not before.
    case Kind::Flicker: node.visible = over || std::fmod(t * float(step.count), 1.0f) >= 0.5f; break;
    default: break;
    }
    // The tolerance can end a step a little early; without the 0.0 the rest would then be negative
    // and be taken for `busy`.
    return over ? float(std::max(0.0, own.done - step.seconds)) : busy;
}

void Actions::step(double seconds) {
    for (Run& run : m_running) {
        if (!run.node || run.node->paused || !inside::Keeper::life(*run.node).onStage) continue;
        Node* const node = run.node;
        // A call may have ended this run, and then end has lowered errands already; hence the
        // second look at run.node.
        if (advance(run, 0, float(seconds)) >= 0 && run.node) {
            --inside::Keeper::life(*node).errands;
            run.node = nullptr;
            m_ended = true;
        }
    }
}

// Dropping runs moves the others about, so this must not be called while step is on its way.
void Actions::sweep() {
    if (std::exchange(m_ended, false)) dropEnded(m_running, [](const Run& run) { return run.node != nullptr; });
}

}  // namespace engine
