using System.Reflection;
using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>Reads layouts: XML that a person writes by hand becomes a template, a tree of nodes that sleeps until it is cloned.</summary>
/// <remarks>
/// An element in small letters is a node with the component of that name; one that begins with a capital is another layout, whose
/// node "Content" takes the children. The child of a list is the template of its cells. Attributes:
/// <list type="bullet">
/// <item>at, size ("168 64", or "62%" of the parent), width, height: see <see cref="Placement"/>. Where they say nothing, texts and groups are as large as what they hold,
/// pictures that do not stretch have their own size, and anything else fills its parent.</item>
/// <item>name, active, layer, order, angle, scale, style (of the theme), class (components of the game), with (more of the engine's).</item>
/// <item>Every other one sets the member of that name; "Icon.sprite" and "Icon.size" speak of the node "Icon" below, "Camera.size" of the
/// member of that component.</item>
/// <item>"text" on anything but a text fills its node "Text", or makes one. "sprite" and "color" give a picture to what has none.</item>
/// </list>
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
        Values.SetParser<FigureData>("the address of a figure", assets.LoadNow<FigureData>);
        Values.SetParser<ClipSet>("the address of motions", assets.LoadNow<ClipSet>);
    }

    /// <summary>Lets layouts name the components of an assembly in their "class" attributes.</summary>
    public static void RegisterComponents(Assembly assembly)
    {
        foreach (var (name, type) in Find(assembly)) GameClasses[name] = type;
    }

    /// <summary>The template of a file, or null if nothing of it can be used.</summary>
    public Node? Read(AssetFile file) => Read(file.Address, file.Place, file.Text());

    public Node? Read(string address, string place, string text)
    {
        var builder = new LayoutBuilder(this, new Faults(place));
        var root = builder.Faults.Load(text) is { } element ? builder.Build(element, null) : null;
        if (root is not null)
        {
            root.Name = address;
            builder.Link();
        }
        builder.Faults.Report();
        return root;
    }

    static Dictionary<string, Type> Find(Assembly assembly) =>
        assembly.GetTypes().Where(type => type is { IsAbstract: false, IsPublic: true } && type.IsSubclassOf(typeof(Component)))
            .ToDictionary(type => type.Name, StringComparer.OrdinalIgnoreCase);

    /// <summary>The reading of one file.</summary>
    sealed class LayoutBuilder(LayoutReader reader, Faults faults)
    {
        readonly List<(XObject Where, Node From, Component On, Member Member, string Name)> _links = [];

        public Faults Faults => faults;

        public Node? Build(XElement element, Node? parent)
        {
            var tag = element.Name.LocalName;
            var isNew = char.IsLower(tag[0]);
            if ((isNew ? Make(element, tag, parent) : Include(element, tag, parent)) is not { } node) return null;
            var styles = element.Attribute("style")?.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [];
            foreach (var style in styles)
                if (!reader._theme.Has(tag, style)) faults.Add(element, $"the theme has no {tag}.{style}");
            // An element's own attributes take precedence over those of its style, and these over those of its kind.
            var attributes = reader._theme.Style(tag, styles).Concat(element.Attributes())
                .GroupBy(a => a.Name.LocalName).Select(same => same.Last()).ToLookup(a => a.Name.LocalName.Split('.') is [var below, _] ? below : "");
            Apply(node, attributes[""], isNew);
            foreach (var part in attributes)
            {
                if (part.Key == "") continue;
                if (node.Find(part.Key) is { } below) Apply(below, part, isNew: false);
                else if (node.Components.Find(c => c.GetType().Name.Equals(part.Key, StringComparison.OrdinalIgnoreCase)) is { } component)
                    foreach (var attribute in part) SetMember(component, attribute);
                // Only an element's own attribute is a fault: a style may name parts that this control does not have.
                else if (part.FirstOrDefault(a => a.Parent == element) is { } own) faults.Add(own, $"there is no {part.Key} below");
            }
            AddChildren(node, element);
            return node;
        }

        void AddChildren(Node node, XElement element)
        {
            if (node.Get<List>() is { } list && element.HasElements)
            {
                if (element.Elements().Skip(1).FirstOrDefault() is { } second) faults.Add(second, "a list has one cell");
                if (Build(element.Elements().First(), null) is not { } cell) return;
                Give(list, nameof(List.Cell), cell);
                // Each new cell of a list gets a snapshot. The first takes long, so it is made before it is needed.
                _ = new Snapshot(cell);
                return;
            }
            var into = Inside(node);
            foreach (var child in element.Elements()) Build(child, into);
        }

        /// <summary>Where children go: into the content of another layout, onto the face of a button.</summary>
        static Node Inside(Node node) => node.Find("Content") ?? node.ChildList.Find(child => child.Name == Button.Face) ?? node;

        Node? Include(XElement element, string address, Node? parent)
        {
            if (!reader._assets.Has(address) || reader._assets.LoadNow<Node>(address) is not { } template)
            {
                faults.Add(element, $"there is no layout {address}");
                return null;
            }
            var node = new Copier().Copy(template);
            if (parent is not null) node.Attach(parent);
            node.Rect?.Refresh();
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
            var node = Node.CreateAsleep(tag, parent);
            node.Add<Rect>();
            if (type?.IsAssignableTo(typeof(Button)) == true)
            {
                // A button gets an image, because what can be pressed must also be seen.
                node.Add<Image>();
                var face = Node.CreateAsleep(Button.Face, node);
                Placement.Fill.Apply(face.Add<Rect>(), default, default, null);
            }
            if (type is not null) node.Add(type);
            if (flow is not null) Give(node.Add<Group>(), nameof(Group.Flow), flow);
            return node;
        }

        void Apply(Node node, IEnumerable<XAttribute> attributes, bool isNew)
        {
            // Components come first, since the other attributes set their members.
            foreach (var attribute in attributes.OrderBy(a => LastName(a) is "with" or "class" ? 0 : 1)) Set(node, attribute, LastName(attribute));
            Lay(node, attributes, isNew);
        }

        static string LastName(XAttribute attribute) => attribute.Name.LocalName.Split('.')[^1];

        /// <summary>Gives a node its size and place. A new node without attributes for them gets those that fit its content.</summary>
        void Lay(Node node, IEnumerable<XAttribute> attributes, bool isNew)
        {
            Vector2 size = default, share = default;
            Placement? spot = null;
            foreach (var attribute in attributes)
            {
                var text = attribute.Value;
                switch (LastName(attribute))
                {
                    case "size" when text.Contains('%') && Values.Parse(typeof(Vector2), text.Replace("%", ""), out _) is Vector2 percent:
                        share = percent / 100;
                        break;
                    case "size": size = Parse(typeof(Vector2), attribute) as Vector2? ?? default; break;
                    case "width": size.X = Parse(typeof(float), attribute) as float? ?? 0; break;
                    case "height": size.Y = Parse(typeof(float), attribute) as float? ?? 0; break;
                    case "at":
                        spot = Placement.Read(text);
                        if (spot is null) faults.Add(attribute, $"{attribute.Name}=\"{text}\": expected {Placement.Expected}");
                        break;
                }
            }
            var saysNothing = spot is null && size == default && share == default;
            if (saysNothing && !isNew) return;
            var rect = node.Rect ?? node.Add<Rect>();
            var sprite = node.Get<Image>()?.Sprite;
            var fit = node.Get<Fit>() ?? (isNew && node.Components.Any(c => c is Text or Group or List { Scrolls: false }) ? node.Add<Fit>() : null);
            // A picture that is made to stretch has no size of its own.
            if (saysNothing && fit is null && sprite is null or { Borders.None: false }) spot = Placement.Fill;
            if (fit is not null)
            {
                Give(fit, nameof(Fit.Width), (isNew || fit.Width) && size.X == 0 && spot is not { X: null });
                Give(fit, nameof(Fit.Height), (isNew || fit.Height) && size.Y == 0 && spot is not { Y: null });
            }
            var own = isNew ? sprite?.Size ?? default : rect.Size;
            if (share != default) size = default;
            else size = new Vector2(size.X > 0 ? size.X : own.X, size.Y > 0 ? size.Y : own.Y);
            if (spot is null && share == default && !isNew) rect.Size = size;
            else (spot ?? Placement.Center).Apply(rect, size, share, fit);
        }

        void Set(Node node, XAttribute attribute, string name)
        {
            var value = attribute.Value;
            switch (name)
            {
                case "size" or "width" or "height" or "at" or "style": return;
                case "name": node.Name = value; return;
                case "layer": node.Layer = value; return;
                case "active": node.Active = value == "true"; return;
                case "order": node.DrawOrder = (int?)Parse(typeof(int), attribute); return;
                case "angle": node.Angle = (float)(Parse(typeof(float), attribute) ?? 0f); return;
                case "scale": node.Scale = Parse(typeof(Vector2), attribute) is Vector2 scale ? new Vector3(scale, 1) : Vector3.One; return;
                case "class": AddParts(node, attribute, GameClasses); return;
                case "with": AddParts(node, attribute, Classes); return;
                case "text":
                    if (node.Get<Text>() is null) node = AddText(node);
                    name = nameof(Text.Key);
                    break;
            }
            var component = node.Components.Find(c => Members.Of(c.GetType()).ContainsKey(name)) ?? AddHelper(node, name);
            SetMember(component, attribute, name);
        }

        void SetMember(Component? component, XAttribute attribute, string? name = null)
        {
            if (component is null || !Members.Of(component.GetType()).TryGetValue(name ?? LastName(attribute), out var member))
                faults.Add(attribute, $"<{attribute.Parent!.Name.LocalName}> has no {attribute.Name.LocalName}");
            else if (typeof(Entity).IsAssignableFrom(member.Type)) _links.Add((attribute, component.Node, component, member, attribute.Value));
            else if (Parse(member.Type, attribute) is { } parsed) Give(component, member, parsed);
        }

        /// <summary>Adds the component that some attributes imply, below what the node already draws.</summary>
        static Component? AddHelper(Node node, string attribute)
        {
            Component? helper = attribute.ToLowerInvariant() switch
            {
                "sprite" or "color" => node.Add<Image>(),
                "opacity" => node.Add<Veil>(),
                "minwidth" or "maxwidth" or "minheight" => node.Add<Fit>(),
                _ => null,
            };
            if (helper is null) return null;
            node.Components.Remove(helper);
            node.Components.Insert(0, helper);
            return helper;
        }

        object? Parse(Type type, XAttribute attribute)
        {
            if (type == typeof(Sprite)) return faults.Picture(attribute, reader._assets);
            var value = Values.Parse(type, attribute.Value, out var expected);
            if (value is null) faults.Add(attribute, $"{attribute.Name.LocalName}=\"{attribute.Value}\": expected {expected}");
            return value;
        }

        void AddParts(Node node, XAttribute attribute, Dictionary<string, Type> classes)
        {
            foreach (var name in attribute.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                if (classes.TryGetValue(name, out var type)) node.Add(type);
                else faults.Add(attribute, $"there is no component {name}");
        }

        static Node AddText(Node node)
        {
            if (node.Find("Text") is { } there) return there;
            var child = Node.CreateAsleep("Text", Inside(node));
            Placement.Fill.Apply(child.Add<Rect>(), default, default, null);
            child.Add<Text>();
            return child;
        }

        /// <summary>Links members to the nodes that their attributes name: near ones first, and never any outside a cell.</summary>
        public void Link()
        {
            foreach (var (where, from, on, member, name) in _links)
            {
                var root = from;
                while (root.Parent is { } above) root = above;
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
