using System.Reflection;

namespace Wardens.Engine;

/// <summary>Which per-frame hooks a component class really has, so that a frame calls no empty ones.</summary>
internal sealed record Hooks(bool Update, bool LateUpdate, bool Animate, bool Started)
{
    static readonly Dictionary<Type, Hooks> Known = [];

    public static Hooks Of(Type type)
    {
        lock (Known)
        {
            if (Known.TryGetValue(type, out var hooks)) return hooks;
            return Known[type] = new Hooks(Has("Update"), Has("LateUpdate"), Has("Animate"), Has("Started"));
        }

        bool Has(string hook) =>
            type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes)!.DeclaringType != typeof(Component);
    }
}
