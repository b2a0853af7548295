#pragma once

#include "engine/content/Content.h"
#include "engine/fields/ValueType.h"
#include "engine/scene/SceneObject.h"

#include <boost/json/fwd.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <string>
#include <string_view>
#include <vector>

// A tree of objects told by a file, of which any number of instances can be made:
//
//     { "name": "Bell", "position": [0, 2, 0],
//       "components": [ { "type": "Animator", "m_clips": "Animations/Bell" },
//                       { "type": "SchoolBell", "m_animator": ".", "OnRung": "Clapper:Rest" } ],
//       "children": [ { "name": "Clapper", "active": false, "rotation": [0, 90, 0], "scale": 2 } ] }
//
// An object may also have a "layer", which those below it share, and a "tag". Components stand there with their
// described fields by name; what those can hold, and how references and methods are written, is told in Values.h. Paths
// begin at the object itself, or, like "/Clapper", at the top one of the file that they stand in.
//
// An object that names a "template" begins as that file's tree, and what else is written there changes it:
//
//     { "name": "Play", "template": "Prefabs/Widgets/BigButton",
//       "components": [ { "type": "Panel", "m_corner": 42 } ],
//       "children": [ { "name": "Label", "components": [ { "type": "Label", "m_text": "Play" } ] },
//                     { "name": "Icon/Spark", "active": false } ] }
//
// Components change the one of the same type, children the one of the same name or path, and fields keep what isn't
// told again, at every depth. What the tree doesn't have yet is added, components and children at the end.
class Template : public Content<Template> {
public:
    static Keep<const Template> FromText(std::string_view json, std::string path = "test");

    // Sets all fields and references first; then, still inside the call, all that is active is created and enabled in
    // tree order. The instance has the name of the file's top object and "(Clone)".
    SceneObject* Instantiate(SceneObject* parent = nullptr) const;
    // For its top object's component of that type; a file without one is an error that ends what the caller is about.
    template <class T> T* Instantiate(SceneObject* parent = nullptr) const;
    // The same, but nothing in it is created or enabled before its Wake.
    SceneObject* Build(SceneObject* parent, std::string name) const;

    const std::string& Name() const { return m_objects.front().name; } // of the top object
    // What the top object has, as the file describes it, for those who choose among templates before they make one;
    // null if there is no such component. It is on no object, and what it refers to isn't there.
    template <class T> const T* Get() const;

    // What is wrong in the file: unknown types and fields, paths that lead nowhere. It was left out, and told in the
    // log.
    const std::vector<std::string>& Mistakes() const { return m_mistakes; }

private:
    struct ObjectPlan {
        std::string name, tag;
        int parent = -1;
        int layer = 0;
        bool active = true;
        glm::vec3 position{0}, scale{1};
        glm::quat rotation{1, 0, 0, 0};
    };
    struct ComponentPlan {
        int object;
        const ComponentType* type;
        Keep<Component> model; // holds the values of the fields
        std::vector<const Field*> fields; // that the file sets
        std::vector<const Field*> links; // those of them that point to something
    };
    struct MethodPlan {
        std::uint32_t component;
        const Method* method;
        Argument argument;
    };
    class Reader;

    std::string m_path;
    std::vector<ObjectPlan> m_objects; // parents before their children
    std::vector<ComponentPlan> m_components;
    std::vector<MethodPlan> m_methods;
    std::vector<std::string> m_mistakes;
};

template <class T> const T* Template::Get() const
{
    for (const ComponentPlan& plan : m_components)
        if (const auto* const found = dynamic_cast<const T*>(plan.model.get()); found && plan.object == 0)
            return found;
    return nullptr;
}

template <class T> T* Template::Instantiate(SceneObject* parent) const
{
    SceneObject* const made = Instantiate(parent);
    if (T* const found = made->Get<T>())
        return found;
    made->Destroy();
    throw std::logic_error("the template " + m_path + " has no " + std::string(ComponentType::Of<T>().name)
                           + " on its top object");
}
