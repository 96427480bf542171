/*
 * Lays out text, pictures and widgets one after another in rows, then measures or draws them. Both
 * uses run the same layout over the pieces, so the measured size fits what is drawn. Rows are
 * listed from the top and y grows upwards, so drawing starts at the block's upper edge and takes
 * off each row's height.
 */
#include "engine/mixed_line.h"

#include "engine/paint/canvas.h"
#include "engine/paint/written.h"
#include "engine/pictures.h"
#include "engine/stage/loop.h"

#include <algorithm>

namespace engine {

namespace {

struct Part {
    // Points into the pieces given to layOut(), so it holds only while they stay unchanged.
    const MixedLine::Piece* piece;
    size_t textLine;  // of a text, which may go over several lines
    float indent;     // where its first line began
    float x;
    Size size;
};
struct Row {
    std::vector<Part> parts;
    Size size;

    void add(const Part& part) {
        parts.push_back(part);
        size = {std::max(size.width, part.x + part.size.width), std::max(size.height, part.size.height)};
    }
};

std::vector<Row> layOut(const std::vector<MixedLine::Piece>& pieces, float width) {
    std::vector<Row> rows(1);
    for (const auto& piece : pieces) {
        const float pen = rows.back().size.width;
        if (!piece.widget && piece.picture.empty()) {
            const Written& written = Written::get(piece.text, piece.font, piece.fontSize, width, pen);
            for (size_t i = 0; i < written.lines.size(); ++i) {
                if (i > 0) rows.emplace_back();
                const float from = i > 0 ? 0 : pen;
                // The first line's width counts from the row's start: with the pen at 30 and a
                // width of 100, the part is 70 wide.
                rows.back().add({&piece, i, pen, from, {written.lines[i].width - from, written.lineHeight}});
            }
            continue;
        }
        const Frame* const picture = piece.widget ? nullptr : Pictures::find(piece.picture);
        const Box box = piece.widget ? piece.widget->box() : Box();
        const Size size = picture ? picture->size() : Size{box.width, box.height};
        // Only a row that already holds something is broken, so a piece wider than the whole width
        // does not leave an empty row.
        if (width > 0 && pen > 0 && pen + size.width > width) rows.emplace_back();
        // The width is read again, as a new row starts at 0.
        rows.back().add({&piece, 0, 0, rows.back().size.width, size});
    }
    return rows;
}

Size sizeOf(const std::vector<Row>& rows) {
    Size all;
    for (const Row& row : rows) all = {std::max(all.width, row.size.width), all.height + row.size.height};
    return all;
}

}  // namespace

Size MixedLine::writtenSize() const { return sizeOf(layOut(m_pieces, Widget::size().width)); }

void MixedLine::draw(Canvas& canvas, const Matrix& asked, const Look& look) const {
    const Size own = Widget::size();
    const auto rows = layOut(m_pieces, own.width);
    const Size all = sizeOf(rows);
    const bool wraps = own.width > 0;
    const float left = wraps ? own.width * (0.5f - anchor.x) : -all.width * anchor.x;
    float low = (own.height - all.height) * anchor.y + all.height;
    // At height 100, a text 60 high and anchor 0, the top is at 30, half of it below the edge;
    // without wrapping it is at 60.
    if (wraps) low = own.height * anchor.y + all.height / 2;

    const Matrix place = canvas.snapped(asked);
    for (const Row& row : rows) {
        low -= row.size.height;
        for (const Part& part : row.parts) {
            const Piece& piece = *part.piece;
            // Lower parts are centred in their row: 20 in a row of 40 starts 10 up.
            const Point corner{left + part.x, low + (row.size.height - part.size.height) / 2};
            constexpr float whole = 1 / 255.f;
            const float opacity = look.opacity * float(piece.opacity) * whole;
            const Look tinted{look.red * piece.colour.red * whole, look.green * piece.colour.green * whole,
                              look.blue * piece.colour.blue * whole, opacity, look.grey};
            if (piece.widget) {
                const Box box = piece.widget->box();
                // Moves the widget so that its box's lower left corner meets the part's. It takes
                // the opacity but not the tint.
                inside::Stagehand::draw(*piece.widget, canvas, place.moved(corner - Point{box.x, box.y}), opacity);
            } else if (piece.picture.empty()) {
                const Written& written = Written::get(piece.text, piece.font, piece.fontSize, own.width, part.indent);
                // The same indent as in layOut() gives the same lines, so textLine fits. The first
                // line already counts its indent, hence left without part.x.
                written.drawLine(canvas, place, written.lines[part.textLine], {left, std::round(corner.y)}, tinted);
            } else if (const Frame* picture = Pictures::find(piece.picture)) {
                canvas.picture(place, picture->patch, corner, 1, tinted);
            }
        }
    }
}

}  // namespace engine
