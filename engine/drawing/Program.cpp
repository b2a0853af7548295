/*
 * Builds a shader program from two pieces of code and sets its uniforms. The constructor compiles
 * the vertex shader, then the fragment shader, and links them; a failure in any step throws with
 * the driver's own words. The setters name the program in each call, so it needn't be the one in
 * use, and OpenGL ignores a location of -1.
 */
#include "engine/drawing/Program.h"

#include <glm/gtc/type_ptr.hpp>

#include <stdexcept>

namespace {

// The version has to come first in a shader, so the code that follows must not bring its own.
// Lines are counted anew after this, so that the driver's messages fit the caller's code.
constexpr const char* Head = "#version 310 es\nprecision highp float;\nprecision highp int;\n"
                             "precision highp sampler2DShadow;\n#line 1\n";

void Compile(GLuint program, const std::string& name, GLenum kind, const std::string& code)
{
    const GLuint shader = glCreateShader(kind);
    const char* const parts[] = {Head, code.c_str()};
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    char words[2000] = "";
    glGetShaderInfoLog(shader, sizeof words, nullptr, words);
    if (done)
        glAttachShader(program, shader);
    // The log has been copied by now, for it goes away with a shader that isn't attached. Deleting
    // before the throw covers both outcomes.
    glDeleteShader(shader); // the program keeps it
    if (!done)
        throw std::runtime_error("the " + std::string(kind == GL_VERTEX_SHADER ? "vertex" : "fragment") + " shader of "
                                 + name + " is wrong: " + words);
}

} // namespace

Program::Program(const std::string& name, const std::string& vertexCode, const std::string& fragmentCode)
    : m_program(glCreateProgram())
{
    try {
        Compile(m_program, name, GL_VERTEX_SHADER, vertexCode);
        Compile(m_program, name, GL_FRAGMENT_SHADER, fragmentCode);
        glLinkProgram(m_program);
        GLint done = 0;
        glGetProgramiv(m_program, GL_LINK_STATUS, &done);
        if (!done) {
            char words[2000] = "";
            glGetProgramInfoLog(m_program, sizeof words, nullptr, words);
            throw std::runtime_error("the shaders of " + name + " don't fit together: " + words);
        }
    } catch (...) {
        // A constructor that throws never gets its destructor called, so the program has to be
        // deleted here.
        glDeleteProgram(m_program);
        throw;
    }
}

Program::~Program()
{
    glDeleteProgram(m_program);
}

void Program::Set(GLint uniform, float value) const
{
    glProgramUniform1f(m_program, uniform, value);
}
void Program::Set(GLint uniform, const glm::vec2& value) const
{
    glProgramUniform2fv(m_program, uniform, 1, glm::value_ptr(value));
}
void Program::Set(GLint uniform, const glm::vec3& value) const
{
    glProgramUniform3fv(m_program, uniform, 1, glm::value_ptr(value));
}
void Program::Set(GLint uniform, const glm::vec4& value) const
{
    glProgramUniform4fv(m_program, uniform, 1, glm::value_ptr(value));
}
void Program::Set(GLint uniform, const glm::mat4& value) const
{
    // Not transposed, as glm stores matrices by column just as OpenGL expects them.
    glProgramUniformMatrix4fv(m_program, uniform, 1, GL_FALSE, glm::value_ptr(value));
}
