/*
 * Holds one OpenGL name from construction to destruction; a move hands the name on, so that one
 * object deletes it.
 */
#pragma once

#include <GLES3/gl31.h>

#include <utility>

// The number of something that OpenGL made; the thing goes with its owner.
template <void (*Make)(GLsizei, GLuint*), void (*Delete)(GLsizei, const GLuint*)> class GlName {
public:
    // Needs a current OpenGL context, as the destructor does for a number other than 0.
    GlName() { Make(1, &m_number); }
    GlName(GlName&& other) noexcept
        : m_number(std::exchange(other.m_number, 0))
    {
    }
    GlName& operator=(GlName&& other) noexcept
    {
        // The old number goes to the other object, whose destructor deletes it.
        std::swap(m_number, other.m_number);
        return *this;
    }
    ~GlName() { Delete(1, &m_number); } // 0 is ignored

    operator GLuint() const { return m_number; }

private:
    GLuint m_number = 0;
};

using GlBuffer = GlName<glGenBuffers, glDeleteBuffers>;
using GlVertexArray = GlName<glGenVertexArrays, glDeleteVertexArrays>;
using GlTexture = GlName<glGenTextures, glDeleteTextures>;
using GlFramebuffer = GlName<glGenFramebuffers, glDeleteFramebuffers>;
using GlRenderbuffer = GlName<glGenRenderbuffers, glDeleteRenderbuffers>;
