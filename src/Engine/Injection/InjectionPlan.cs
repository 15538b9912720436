/*
 * Reads by reflection what a type wants injected and caches the answer. For builds a plan from the
 * base type's plan plus the type's own marked members; the Injector walks Members first and then
 * Methods. NeedOf describes a single parameter, for methods and for constructors alike.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Games.Quillmoor.Engine.Injection;

/// <summary>One thing that an object asks the container for.</summary>
sealed record Dependency(Type Type, object? Id, bool Optional, string Site);

/// <summary>What a type has marked for injection, base classes first. It is worked out once for each type.</summary>
sealed class InjectionPlan
{
    /// <summary>
    /// DeclaredOnly leaves inherited members to the base type's own plan, which also finds private
    /// ones that a derived type cannot see.
    /// </summary>
    const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, InjectionPlan> Plans = new();

    InjectionPlan(Type type)
    {
        if (type.BaseType is { } parent)
        {
            Members.AddRange(For(parent).Members);
            Methods.AddRange(For(parent).Methods);
        }

        foreach (var member in type.GetMembers(Declared))
        {
            // The site ends up in the error text when nothing is bound, as in "Door.key".
            if (member.GetCustomAttribute<InjectAttribute>(inherit: false) is { } mark)
                Add(member, mark, $"{type.Name}.{member.Name}");
        }
    }

    public List<(Dependency Need, Action<object, object?> Set)> Members { get; } = [];
    public List<MethodInfo> Methods { get; } = [];
    public bool IsEmpty => Members.Count == 0 && Methods.Count == 0;

    public static InjectionPlan For(Type type) => Plans.GetOrAdd(type, static key => new InjectionPlan(key));

    public static Dependency NeedOf(ParameterInfo parameter)
    {
        var mark = parameter.GetCustomAttribute<InjectAttribute>();
        var site = $"{parameter.Member.DeclaringType?.Name}.{parameter.Member.Name}({parameter.Name})";
        // A default value makes a parameter optional even without a mark: an unbound "int count =
        // 3" yields null from Supply, not an exception.
        return new(parameter.ParameterType, mark?.Id, mark?.Optional == true || parameter.HasDefaultValue, site);
    }

    void Add(MemberInfo member, InjectAttribute mark, string site)
    {
        switch (member)
        {
            case FieldInfo field:
                Members.Add((new(field.FieldType, mark.Id, mark.Optional, site), field.SetValue));
                break;
            case PropertyInfo property:
                Members.Add((new(property.PropertyType, mark.Id, mark.Optional, site), property.SetValue));
                break;
            // An override marked like its base method is skipped, since invoking the base entry
            // already dispatches to the override. It runs once, in the base's place.
            case MethodInfo method
                when !Methods.Exists(known => known.GetBaseDefinition() == method.GetBaseDefinition()):
                Methods.Add(method);
                break;
        }
    }
}
