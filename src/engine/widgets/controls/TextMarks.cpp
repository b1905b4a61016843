/*
 * Paints the marks in list order as plain rectangles, tinted by the shade.
 */
#include "engine/widgets/controls/TextMarks.h"

#include "engine/graphics/Painter.h"

void TextMarks::Draw(Painter& painter, Color shade) {
    for (const Mark& mark : marks) painter.DrawRectangle(mark.area, {.color = mark.color * shade, .snap = true});
}
