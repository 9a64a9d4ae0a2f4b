using System.Reflection;
using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>Reads layouts: XML that a person writes by hand becomes a template, a tree of nodes that sleeps until it is cloned.</summary>
/// <remarks>
/// An element in small letters is a node with the component of that name; one that begins with a capital is another layout, whose
/// node "Content" takes the children. Attributes: name, at, size, active, layer, style, class (components of the game); every other one
/// sets the member of that name. "Icon.sprite" sets it on the node "Icon" below. "text" on anything but a text gives it a child "Text".
/// </remarks>
public sealed class LayoutReader
{
    static readonly Dictionary<string, Type> Classes = Find(typeof(LayoutReader).Assembly);
    static readonly Dictionary<string, Type> GameClasses = [];

    readonly Assets _assets;
    readonly Theme _theme;

    internal LayoutReader(Assets assets, Theme theme)
    {
        _assets = assets;
        _theme = theme;
        Values.SetParser<Color>("a color of the theme or #RRGGBB, and an opacity if wanted (ink 35%)", text => theme.Color(text));
        Values.SetParser<Sprite>("the address of a picture", text => assets.Now<Sprite>(text) ?? Sprite.Missing);
    }

    /// <summary>Lets layouts name the components of an assembly in their "class" attributes.</summary>
    public static void Know(Assembly assembly)
    {
        foreach (var (name, type) in Find(assembly)) GameClasses[name] = type;
    }

    /// <summary>The template of a file, or null if nothing of it can be used.</summary>
    public Node? Read(AssetFile file) => Read(file.Address, file.Place, file.Text());

    public Node? Read(string address, string place, string text)
    {
        var work = new Work(this, new Faults(place));
        var root = work.Faults.Load(text) is { } element ? work.Build(element, null) : null;
        if (root is not null)
        {
            root.Name = address;
            work.Link(root);
        }
        work.Faults.Report();
        return root;
    }

    static Dictionary<string, Type> Find(Assembly assembly) =>
        assembly.GetTypes().Where(type => type is { IsAbstract: false, IsPublic: true } && type.IsSubclassOf(typeof(Component)))
            .ToDictionary(type => type.Name, StringComparer.OrdinalIgnoreCase);

    /// <summary>The reading of one file.</summary>
    sealed class Work(LayoutReader reader, Faults faults)
    {
        readonly List<(XObject Where, Node From, Component On, Member Member, string Name)> _links = [];

        public Faults Faults => faults;

        public Node? Build(XElement element, Node? parent)
        {
            var tag = element.Name.LocalName;
            var node = char.IsUpper(tag[0]) ? Include(element, tag, parent) : Make(element, tag, parent);
            if (node is null) return null;
            var given = element.Attributes().ToDictionary(a => a.Name.LocalName);
            var style = given.GetValueOrDefault("style");
            if (style is not null && !reader._theme.Has(tag, style.Value)) faults.Add(style, $"the theme has no {tag}.{style.Value}");
            var attributes = reader._theme.Style(tag, style?.Value).Where(a => !given.ContainsKey(a.Name.LocalName)).Concat(given.Values).ToArray();
            if (node.Rect is null) node.Add<Rect>();
            Lay(node, attributes);
            // What is set on nodes below comes last: "text" may make them.
            foreach (var attribute in attributes.OrderBy(a => a.Name.LocalName.Contains('.'))) Set(node, attribute, isOwn: attribute.Parent == element);
            var into = node.Find("Content") ?? node;
            foreach (var child in element.Elements()) Build(child, into);
            return node;
        }

        Node? Include(XElement element, string address, Node? parent)
        {
            if (reader._assets.Now<Node>(address) is not { } template)
            {
                faults.Add(element, $"there is no layout {address}");
                return null;
            }
            var node = new Copier().Copy(template);
            if (parent is not null) node.Attach(parent);
            return node;
        }

        Node? Make(XElement element, string tag, Node? parent)
        {
            Flow? flow = Enum.TryParse<Flow>(tag, ignoreCase: true, out var found) ? found : null;
            Type? type = null;
            if (tag != "node" && flow is null && !Classes.TryGetValue(tag, out type))
            {
                faults.Add(element, $"there is no control <{tag}>");
                return null;
            }
            var node = Node.Asleep(tag, parent);
            node.Add<Rect>();
            // What is pressed must also be seen.
            if (type == typeof(Button)) node.Add<Image>();
            if (type is not null) node.Add(type);
            if (flow is not null) Give(node.Add<Group>(), "Flow", flow);
            return node;
        }

        /// <summary>Size and place come first, since both set the same corners.</summary>
        void Lay(Node node, XAttribute[] attributes)
        {
            var rect = node.Rect!;
            Vector2? size = null;
            if (attributes.LastOrDefault(a => a.Name == "size") is { } sized)
            {
                size = (Vector2?)Values.Parse(typeof(Vector2), sized.Value, out var expected);
                if (size is null) faults.Add(sized, $"size=\"{sized.Value}\": expected {expected}");
                else rect.Size = size.Value;
            }
            if (attributes.LastOrDefault(a => a.Name == "at") is { } at && !Spot.Apply(rect, at.Value, size))
                faults.Add(at, $"at=\"{at.Value}\": expected {Spot.Expected}");
        }

        void Set(Node node, XAttribute attribute, bool isOwn)
        {
            var name = attribute.Name.LocalName;
            var value = attribute.Value;
            switch (name)
            {
                case "size" or "at" or "style": return;
                case "name": node.Name = value; return;
                case "layer": node.Layer = value; return;
                case "active": node.Active = value == "true"; return;
                case "order": node.DrawOrder = (int?)Parse(typeof(int), attribute); return;
                case "angle": node.Angle = (float)(Parse(typeof(float), attribute) ?? 0f); return;
                case "scale": node.Scale = Parse(typeof(Vector2), attribute) is Vector2 scale ? new Vector3(scale, 1) : Vector3.One; return;
                case "class": AddClasses(node, attribute); return;
                case "with": AddParts(node, attribute); return;
                case "text" when node.Get<Text>() is null:
                    node = AddText(node);
                    break;
            }
            if (name.Split('.', 2) is [var below, var inner])
            {
                if (node.Find(below) is not { } target)
                {
                    // A style speaks of all that a control may have.
                    if (isOwn) faults.Add(attribute, $"there is no {below} below");
                    return;
                }
                (node, name) = (target, inner);
            }
            if (name == "text") name = nameof(Text.Key);
            foreach (var component in node.Components)
            {
                if (!Members.Of(component.GetType()).TryGetValue(name, out var member)) continue;
                if (typeof(Entity).IsAssignableFrom(member.Type)) _links.Add((attribute, node, component, member, value));
                else if (Parse(member.Type, attribute) is { } parsed) Give(component, member, parsed);
                return;
            }
            faults.Add(attribute, $"<{attribute.Parent!.Name.LocalName}> has no {attribute.Name.LocalName}");
        }

        object? Parse(Type type, XAttribute attribute)
        {
            var value = Values.Parse(type, attribute.Value, out var expected);
            if (value is null) faults.Add(attribute, $"{attribute.Name.LocalName}=\"{attribute.Value}\": expected {expected}");
            return value;
        }

        void AddClasses(Node node, XAttribute attribute)
        {
            foreach (var name in attribute.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                if (GameClasses.TryGetValue(name, out var type)) node.Add(type);
                else faults.Add(attribute, $"there is no component {name}");
        }

        void AddParts(Node node, XAttribute attribute)
        {
            foreach (var name in attribute.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                if (Classes.TryGetValue(name, out var type)) node.Add(type);
                else faults.Add(attribute, $"there is no component {name}");
        }

        Node AddText(Node node)
        {
            if (node.Find("Text") is { } there) return there;
            var child = Node.Asleep("Text", node);
            child.Add<Rect>();
            Spot.Apply(child.Rect!, "fill", null);
            child.Add<Text>();
            return child;
        }

        /// <summary>Points members at the nodes that their attributes name: near ones first.</summary>
        public void Link(Node root)
        {
            foreach (var (where, from, on, member, name) in _links)
            {
                var node = from.Find(name) ?? root.Find(name);
                object? found = member.Type == typeof(Node) ? node : node?.Components.Find(member.Type.IsInstanceOfType);
                if (found is null) faults.Add(where, $"there is no {member.Type.Name} '{name}'");
                else Give(on, member, found);
            }
        }

        static void Give(Component component, string member, object value) => Give(component, Members.Of(component.GetType())[member], value);

        static void Give(Component component, Member member, object value)
        {
            member.Set(component, value);
            component.LayoutValues.RemoveAll(old => old.Member == member);
            component.LayoutValues.Add(new LayoutValue(member, value));
        }
    }
}
