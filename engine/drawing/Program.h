#pragma once

#include <GLES3/gl31.h>
#include <glm/mat4x4.hpp>

#include <string>

// A vertex and a fragment shader that work together. Code is GLSL ES 3.10 without its version line; say there which
// unit a texture is on: "layout(binding = 1) uniform sampler2D letters;".
//
//     const GLint m_size = m_program.Find("size");
//     m_program.Set(m_size, glm::vec2(540, 960));
class Program {
public:
    // Throws std::runtime_error with the driver's words if the code is wrong.
    Program(const std::string& name, const std::string& vertexCode, const std::string& fragmentCode);
    ~Program();
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    void Use() const { glUseProgram(m_program); }

    // Look a uniform up once, not every frame; -1, which Set ignores, if the code doesn't use it.
    GLint Find(const char* uniform) const { return glGetUniformLocation(m_program, uniform); }
    void Set(GLint uniform, float value) const;
    void Set(GLint uniform, const glm::vec2& value) const;
    void Set(GLint uniform, const glm::vec3& value) const;
    void Set(GLint uniform, const glm::vec4& value) const;
    void Set(GLint uniform, const glm::mat4& value) const;

private:
    GLuint m_program;
};
