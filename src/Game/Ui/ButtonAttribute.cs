using System.Reflection;

namespace Wardens.Game;

/// <summary>Runs a method of a <see cref="Widget"/> when the button of that name below it is clicked. A string parameter gets the button's name,
/// any other parameter gets what the widget is about, as set by <see cref="Widget.SetButtonArgument"/>.</summary>
/// <param name="name">As <see cref="Node.Find"/> takes it; the last part is the name of the event. Without a name the whole widget can be clicked.</param>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class ButtonAttribute(string name = "") : Attribute
{
    static readonly Dictionary<Type, Binding[]> Plans = [];

    /// <summary>Not every layout has this button.</summary>
    public bool Optional { get; init; }

    readonly record struct Binding(string Path, string Event, bool Optional, MethodInfo Method);

    /// <summary>Binds all buttons that a widget asks for, and answers with those that are missing.</summary>
    internal static IEnumerable<string> Bind(Widget widget)
    {
        List<string>? missing = null;
        foreach (var binding in Plan(widget.GetType()))
        {
            if ((binding.Path.Length == 0 ? widget.Node : widget.Node.Find(binding.Path)) is { } child) znUIEventButton.EventBind(widget, child, binding.Event);
            else if (!binding.Optional) (missing ??= []).Add($"Button '{binding.Path}'");
        }
        return missing ?? [];
    }

    /// <summary>Does what a click on the button does; nothing when no method belongs to it.</summary>
    internal static void Run(Widget widget, string name)
    {
        var method = MethodOf(widget, name);
        method?.Invoke(widget, BindingFlags.DoNotWrapExceptions, null,
            method.GetParameters() is [var asked] ? [asked.ParameterType == typeof(string) ? name : widget.ButtonArgument] : null, null);
    }

    internal static MethodInfo? MethodOf(Widget widget, string name)
    {
        var plan = Plan(widget.GetType());
        return Array.Find(plan, binding => binding.Event == name).Method ?? Array.Find(plan, binding => name == widget.Node.Name && binding.Path == "").Method;
    }

    /// <summary>A class overrides what its base class binds to a button. One method may be bound to several buttons of the same name.</summary>
    static Binding[] Plan(Type type)
    {
        if (Plans.TryGetValue(type, out var plan)) return plan;
        var bindings = new List<Binding>();
        for (var level = type; level != typeof(Widget) && level is not null; level = level.BaseType)
            foreach (var method in level.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                foreach (var button in method.GetCustomAttributes<ButtonAttribute>(inherit: false))
                    bindings.Add(button.For(method));
        return Plans[type] = [.. bindings.Where(binding => bindings.Find(first => first.Event == binding.Event).Method == binding.Method)];
    }

    Binding For(MethodInfo method) => new(name, name[(name.LastIndexOf('/') + 1)..], Optional, method);
}
