/*
 * Draws into an offscreen target, copies it to the screen and reads it back, with and without
 * multisampling, to check that the rows keep their order.
 */
#include "engine/drawing/Program.h"
#include "engine/drawing/RenderTarget.h"
#include "engine/window/Window.h"

#include <gtest/gtest.h>

namespace {

// The corners (-1, -1), (3, -1) and (-1, 3) cover the whole view, so no vertex buffer is needed.
const char* const OneTriangle = "void main() { gl_Position = vec4(gl_VertexID == 1 ? 3. : -1., gl_VertexID == 2 ? 3. : "
                                "-1., 0, 1); }";

} // namespace

TEST(Drawing, ATargetShowsWhatWasDrawnTheRightWayUp)
{
    const Window window("test", true);
    const Program program("test", OneTriangle,
                          "uniform vec4 tint; out vec4 colour; void main() { colour = gl_FragCoord.y > 4. ? tint : "
                          "vec4(0); }");
    EXPECT_THROW(Program("broken", OneTriangle, "void main() { nothing }"), std::runtime_error);
    program.Set(program.Find("tint"), glm::vec4(1, 0, 0, 1));
    for (const int samples : {1, 4}) {
        RenderTarget target({8, 8}, {.depth = true, .samples = samples, .mipmaps = true});
        // A core profile draws only with a vertex array bound, even an empty one.
        const GlVertexArray nothing;
        glBindVertexArray(nothing);
        target.Begin();
        glClear(GL_DEPTH_BUFFER_BIT);
        program.Use();
        glDrawArrays(GL_TRIANGLES, 0, 3);
        target.End();
        RenderTarget::BeginScreen({8, 8});
        target.CopyTo(0, {0, 0}, {8, 8});
        const Picture picture = RenderTarget::Read({8, 8});
        // The shader tints just the rows above 4, so the top is red and the bottom row empty.
        EXPECT_EQ(picture.pixels[0], 255) << samples; // the top row comes first
        EXPECT_EQ(picture.pixels[7 * 8 * 4], 0);
        EXPECT_EQ(glGetError(), static_cast<GLenum>(GL_NO_ERROR));
    }
}
