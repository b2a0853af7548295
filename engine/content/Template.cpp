/*
 * Turns JSON into flat lists of objects, components and methods, and makes instances from them
 * without reading text again. Tell folds a file and those it begins with into one tree of Nodes,
 * AddObject lays the tree out in lists with a model for each component, and ReadFields reads the
 * values into the models. References are numbers in these lists, and Build, which walks them in
 * the same order, turns the numbers into pointers. A mistake in one member is noted and logged,
 * and the rest is still read.
 */
#include "engine/content/Template.h"

#include "engine/content/Resources.h"
#include "engine/fields/BoundMethod.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/fields/Json.h"
#include "engine/scene/Guard.h"
#include "engine/scene/Layers.h"

#include <boost/json.hpp>

#include <algorithm>
#include <map>
#include <span>

namespace json = boost::json;

namespace {

std::string_view TextOf(const json::value& object, std::string_view member)
{
    const json::value* const value = object.is_object() ? object.get_object().if_contains(member) : nullptr;
    return value && value->is_string() ? std::string_view(value->get_string()) : std::string_view();
}

// An object while its tree is put together. Several files may tell about it, and where they differ the last one holds.
struct Node {
    struct Fields {
        const json::object* text;
        int depth; // of the object, below the top one of the file that tells this
    };
    struct Part {
        std::string_view name; // of its type
        std::vector<Fields> told;
    };

    // Names and texts are views and pointers into the parsed JSON, so that has to outlive the
    // tree.
    std::string_view name;
    std::vector<const json::object*> told;
    std::vector<Part> components;
    std::vector<Node> children;
    std::vector<std::string> mistakes;
};

// A member that is absent is fine, one of another kind is a mistake; both give an empty list, so
// callers can loop without a check.
std::span<const json::value> ListOf(const json::object& text, std::string_view member, Node& node)
{
    const json::value* const value = text.if_contains(member);
    if (!value)
        return {};
    if (!value->is_array())
        node.mistakes.push_back("\"" + std::string(member) + "\" is no list");
    return value->is_array() ? std::span(value->get_array().data(), value->get_array().size())
                             : std::span<const json::value>();
}

// The one of that name, of several the one with that number; it is added if there is none.
template <class T> T& FindOrAdd(std::vector<T>& list, std::string_view name, int number = 0)
{
    // The number counts down at each match. With Label, Image, Label and number 1, the first Label
    // brings it to 0 and the second is returned.
    for (T& each : list)
        if (each.name == name && number-- == 0)
            return each;
    // The reference holds until the next addition to the same list. Tell may keep one while it
    // goes deeper, because it adds only below the node it was given.
    T& added = list.emplace_back();
    added.name = name;
    return added;
}

} // namespace

// Turns files into lists that an instance can be made of without another look at names or text.
class Template::Reader final : PathFinder {
public:
    Reader(Template& into, const json::value& text)
        : m_template(into)
    {
        Node top;
        Tell(top, text, 0, 0);
        // Without a name in any of the files, the last part of the path serves: "Screens/Home"
        // gives "Home". If there is no slash, npos + 1 wraps to 0 and the whole path is taken.
        if (top.name.empty())
            top.name = std::string_view(into.m_path).substr(into.m_path.rfind('/') + 1);
        AddObject(top, -1);
        // Fields are read only when all objects and components are listed, because a path in the
        // first component may lead to the last one.
        for (std::size_t i = 0; i < m_parts.size(); ++i) {
            m_here = m_template.m_components[i].object;
            for (const auto& [fields, depth] : m_parts[i]->told) {
                m_top = m_here;
                // A path with a slash in front begins at the top of the file that tells the field.
                // Say a scene changes "Buttons/Play", which begins with a template: the template's
                // own fields have depth 0 and start from Play, the scene's have depth 2 and start
                // from the scene's top.
                for (int above = 0; above < depth; ++above)
                    m_top = ParentOf(m_top);
                ReadFields(m_template.m_components[i], *fields);
            }
        }
    }

private:
    void Complain(int object, const std::string& what)
    {
        std::string path = m_template.m_objects[static_cast<std::size_t>(object)].name;
        for (int above = ParentOf(object); above >= 0; above = ParentOf(above))
            path = m_template.m_objects[static_cast<std::size_t>(above)].name + "/" + path;
        m_template.m_mistakes.push_back(path + ": " + what);
    }

    int ParentOf(int object) const { return m_template.m_objects[static_cast<std::size_t>(object)].parent; }

    // Both count from 0: how many templates began with another until here, and how far the node is below its file's
    // top.
    void Tell(Node& node, const json::value& value, int templates, int depth)
    {
        if (!value.is_object()) {
            node.mistakes.push_back("this is no object: " + json::serialize(value));
            return;
        }
        const json::object& text = value.get_object();
        // Here the first name holds, not the last: this file is asked before the one it begins
        // with, so its name wins. A child without a name gets the one its template gives.
        if (node.name.empty())
            node.name = TextOf(value, "name");
        // The base is told before this file's own text is added, so that its values come earlier
        // in each list and are overwritten. Its depth starts again at 0, since this node is the
        // top of that file.
        if (const json::value* const path = text.if_contains("template"))
            if (const json::value* const base = Open(*path, templates, node))
                Tell(node, *base, templates + 1, 0);

        node.told.push_back(&text);
        std::map<std::string_view, int> seen; // the second Label here changes the second one there
        for (const json::value& component : ListOf(text, "components", node)) {
            // TextOf gives nothing for a value that is no object, so get_object below is reached
            // only with one.
            const std::string_view type = TextOf(component, "type");
            if (type.empty())
                node.mistakes.push_back("a component has no \"type\"");
            else
                FindOrAdd(node.components, type, seen[type]++).told.push_back({&component.get_object(), depth});
        }
        seen.clear();
        for (const json::value& child : ListOf(text, "children", node)) {
            // A name with slashes leads to an object further down: "List/Row" looks for List among
            // the children and then finds or adds Row in it. Only the last part may be added. A
            // step missing before it is a mistake, so the objects on the way must have been told
            // earlier, by a base or by a child higher up in this list.
            const std::string_view path = TextOf(child, "name");
            Node* parent = &node;
            std::string_view name = path;
            int childDepth = depth + 1;
            for (auto slash = name.find('/'); parent && slash != name.npos; slash = name.find('/')) {
                const auto found = std::ranges::find(parent->children, name.substr(0, slash), &Node::name);
                parent = found == parent->children.end() ? nullptr : &*found;
                name = name.substr(slash + 1);
                ++childDepth;
            }
            if (parent)
                Tell(FindOrAdd(parent->children, name, seen[path]++), child, templates, childDepth);
            else
                node.mistakes.push_back("there is no object \"" + std::string(path) + "\" to change");
        }
    }

    // Another file that a node begins with.
    const json::value* Open(const json::value& path, int templates, Node& node)
    {
        const std::string_view name = path.is_string() ? std::string_view(path.get_string()) : std::string_view();
        try {
            // Circles are found by the length of the chain alone. The count goes on into children
            // too, so a file that uses itself in a child ends here as well, when the count reaches
            // 21.
            if (templates > 20)
                throw ReadError("it contains itself");
            if (!Resources::Has(name))
                throw ReadError("there is no such file");
            // Each file is parsed once for this reader, however many nodes begin with it. The
            // nodes keep pointers into the values, which a std::map doesn't move when more are
            // added.
            const auto [file, isNew] = m_files.try_emplace(name);
            if (isNew)
                file->second = ParseJson(Resources::Read(name).value_or(""));
            return &file->second;
        } catch (const ReadError& error) {
            node.mistakes.push_back("the template " + json::serialize(path) + " can't be used: " + error.text);
            return nullptr;
        }
    }

    void AddObject(const Node& node, int parent)
    {
        const int index = static_cast<int>(m_template.m_objects.size());
        // Parents are listed before their children; Build and FindObject rely on that. The
        // reference to the plan is good only until the next object is added, so the children come
        // last.
        ObjectPlan& plan = m_template.m_objects.emplace_back();
        plan.parent = parent;
        plan.name = node.name;
        // The parent's layer is set before the members are read, so a "layer" of its own replaces
        // it, and otherwise it passes down the tree.
        if (parent >= 0)
            plan.layer = m_template.m_objects[static_cast<std::size_t>(parent)].layer;
        for (const json::object* text : node.told)
            for (const auto& [key, value] : *text)
                try {
                    ReadMember(plan, key, value);
                } catch (const ReadError& error) {
                    Complain(index, std::string(key) + ": " + error.text);
                }
        for (const std::string& mistake : node.mistakes)
            Complain(index, mistake);

        for (const Node::Part& part : node.components) {
            const ComponentType* const type = FindComponentType(part.name);
            if (type && type->create) {
                // Both lists grow together, so m_parts[i] tells about m_components[i]. A component
                // of unknown type is left out of both.
                m_template.m_components.push_back({index, type, type->create(), {}, {}});
                m_parts.push_back(&part);
            } else {
                Complain(index, "there is no component type \"" + std::string(part.name) + "\"");
            }
        }
        for (const Node& child : node.children)
            AddObject(child, index);
    }

    static void ReadMember(ObjectPlan& plan, std::string_view member, const json::value& value)
    {
        std::string layer;
        // Null leaves what an earlier file said. The four names are Tell's business and no mistake
        // here.
        if (value.is_null() || member == "name" || member == "template" || member == "components"
            || member == "children")
            return;
        if (member == "active")
            fields::ReadValue(value, plan.active);
        else if (member == "position")
            fields::ReadFloats(value, &plan.position.x, 3);
        else if (member == "rotation")
            fields::ReadValue(value, plan.rotation);
        else if (member == "scale" && value.is_number())
            plan.scale = glm::vec3(value.to_number<float>());
        else if (member == "scale")
            fields::ReadFloats(value, &plan.scale.x, 3);
        else if (member == "tag")
            fields::ReadValue(value, plan.tag);
        else if (member == "layer")
            fields::ReadValue(value, layer), plan.layer = Layers::Number(layer);
        else
            throw ReadError("an object has no such member");
    }

    void ReadFields(ComponentPlan& plan, const json::object& text)
    {
        for (const auto& [name, value] : text) {
            if (name == "type" || value.is_null())
                continue;
            const std::string where = std::string(plan.type->name) + "." + std::string(name);
            const Field* const field = plan.type->record().FindField(name);
            std::vector<std::string> unknown;
            Reading reading{this, &unknown};
            try {
                if (!field)
                    throw ReadError("there is no such field");
                field->type->read(value, field->of(plan.model.get()), reading);
                // Several files may tell the same field: the model then holds the last value, and
                // the field is listed once. Build copies only listed fields, so the others keep
                // what the component's constructor gave them.
                if (std::ranges::find(plan.fields, field) == plan.fields.end()) {
                    plan.fields.push_back(field);
                    if (field->type->points)
                        plan.links.push_back(field);
                }
            } catch (const ReadError& error) {
                Complain(plan.object, where + ": " + error.text);
            }
            for (const std::string& member : unknown)
                Complain(plan.object, where + "/" + member + ": there is no such field");
        }
    }

    std::uint32_t FindObject(std::string_view path) override
    {
        const bool isFromTop = path.starts_with('/');
        int object = isFromTop ? m_top : m_here;
        // An empty path is the object itself, and "/" the top of the file. "../Coin" goes to the
        // parent and then to its child Coin; ".." from the topmost object gives -1, which ends in
        // the error below.
        for (std::string_view rest = path.substr(isFromTop ? 1 : 0); !rest.empty();) {
            const auto slash = rest.find('/');
            const std::string_view name = rest.substr(0, slash);
            rest = slash == rest.npos ? std::string_view() : rest.substr(slash + 1);
            if (name == ".")
                continue;
            if (name == "..") {
                object = ParentOf(object);
            } else {
                int child = -1;
                // Children stand behind their parent in the list, so the search can stop there. It
                // runs backwards and overwrites its result, so the first of several children with
                // the same name is the one that stays.
                for (int i = static_cast<int>(m_template.m_objects.size()) - 1; i > object; --i)
                    if (ParentOf(i) == object && m_template.m_objects[static_cast<std::size_t>(i)].name == name)
                        child = i;
                object = child;
            }
            if (object < 0)
                throw ReadError("there is no object \"" + std::string(path) + "\"");
        }
        return static_cast<std::uint32_t>(object);
    }

    std::uint32_t FindComponent(std::string_view path, Test isRight) override
    {
        const int object = static_cast<int>(FindObject(path));
        // The test is put to the models, and the first that passes is taken, in the order of the
        // list.
        const auto found = std::ranges::find_if(m_template.m_components, [&](const ComponentPlan& plan) {
            return plan.object == object && isRight(*plan.model);
        });
        if (found == m_template.m_components.end())
            throw ReadError("\"" + std::string(path) + "\" has no component of the right type");
        return static_cast<std::uint32_t>(found - m_template.m_components.begin());
    }

    std::uint32_t FindMethod(std::string_view text) override
    {
        const WrittenCall call(text);
        const int object = static_cast<int>(FindObject(call.path));
        std::vector<std::uint32_t> components;
        std::vector<const ComponentType*> types;
        // Only the components of that object are candidates. ChooseAmong answers with a place
        // among them, which is then translated: if they are numbers 4 and 7 of the template, the
        // answer 1 means 7.
        for (std::uint32_t i = 0; i < m_template.m_components.size(); ++i)
            if (m_template.m_components[i].object == object) {
                components.push_back(i);
                types.push_back(m_template.m_components[i].type);
            }
        const auto [component, method, argument] = call.ChooseAmong(types);
        m_template.m_methods.push_back({components[component], method, argument});
        return static_cast<std::uint32_t>(m_template.m_methods.size() - 1);
    }

    Template& m_template;
    std::map<std::string_view, json::value> m_files; // that others begin with
    // These point into the tree that the constructor holds; it is complete before the first
    // pointer is taken, and they are used only while it lives.
    std::vector<const Node::Part*> m_parts; // of the components
    int m_here = 0; // the object from which paths begin
    int m_top = 0; // the one for those with a slash in front
};

Keep<const Template> Template::FromText(std::string_view text, std::string path)
{
    const Keep<Template> made = new Template;
    made->m_path = std::move(path);
    try {
        Reader(*made, ParseJson(text));
    } catch (const ReadError& error) {
        made->m_mistakes.push_back(error.text);
        // Instantiate and Build take the front of the list, so even a text that can't be parsed
        // has to leave one object there.
        made->m_objects.emplace_back().name = made->m_path;
    }
    for (const std::string& mistake : made->m_mistakes)
        Log::Error("in the template " + made->m_path + ", " + mistake);
    return made;
}

SceneObject* Template::Instantiate(SceneObject* parent) const
{
    // The instance is built asleep and woken only when all its fields are copied and linked.
    // Whoever calls Build directly has to wake the result, as Scenes::Add does.
    SceneObject* const instance = Build(parent, m_objects.front().name + "(Clone)");
    instance->Wake();
    return instance;
}

SceneObject* Template::Build(SceneObject* parent, std::string name) const
{
    std::vector<SceneObject*> objects;
    objects.reserve(m_objects.size());
    for (const ObjectPlan& plan : m_objects) {
        // Only the top object has no parent in the template, so the name is moved from once. The
        // others find their parent already made, since it comes earlier in the list.
        SceneObject* const object = plan.parent < 0
            ? SceneObject::CreateAsleep(std::move(name), parent)
            : SceneObject::Create(plan.name, objects[static_cast<std::size_t>(plan.parent)]);
        object->SetTag(plan.tag);
        object->SetLayer(plan.layer);
        object->SetPosition(plan.position);
        object->SetRotation(plan.rotation);
        object->SetScale(plan.scale);
        if (!plan.active)
            object->SetActive(false);
        objects.push_back(object);
    }

    std::vector<Component*> components;
    components.reserve(m_components.size());
    // All components are added before any is linked, for a link may lead to one further down.
    // Until then the copied references are still numbers.
    for (const ComponentPlan& plan : m_components) {
        Component* const component = objects[static_cast<std::size_t>(plan.object)]->Add(*plan.type);
        for (const Field* field : plan.fields)
            field->type->copy(field->of(plan.model.get()), field->of(component));
        components.push_back(component);
    }

    std::vector<BoundMethod> methods;
    methods.reserve(m_methods.size());
    for (const MethodPlan& plan : m_methods)
        methods.push_back({components[plan.component], plan.method, plan.argument});

    const Links links{objects.data(), components.data(), methods.data()};
    // The numbers are looked up in the three arrays, which live only as long as this call.
    // OnFieldsChanged runs right after a component's own links are set; those behind it in the
    // list have their values by then, but not yet their links.
    for (std::size_t i = 0; i < components.size(); ++i) {
        for (const Field* field : m_components[i].links)
            field->type->link(field->of(components[i]), links);
        Guard(*components[i], [&] { components[i]->OnFieldsChanged(); });
    }
    return objects.front();
}
