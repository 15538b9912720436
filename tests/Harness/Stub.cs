using System.Reflection;

namespace QuillmoorGames.Velk.Harness;

/// <summary>Stands in for a collaborator. It notes every call, and does nothing unless it was given an answer.</summary>
public class Stub : DispatchProxy
{
    readonly Dictionary<string, Func<object?[], object?>> answers = [];
    readonly List<(string Member, object?[] Arguments)> calls = [];

    public static T Of<T>()
        where T : class => Create<T, Stub>();

    /// <summary>The stub behind an object that <see cref="Of{T}"/> made.</summary>
    public static Stub For(object standIn) => (Stub)standIn;

    /// <summary>Answers a method or a property, the latter without its accessor's prefix.</summary>
    public Stub Answer(string member, Func<object?[], object?> answer)
    {
        answers[member] = answer;
        return this;
    }

    /// <summary>Acts on each call of a member that gives nothing back.</summary>
    public Stub On(string member, Action<object?[]> act) =>
        Answer(
            member,
            args =>
            {
                act(args);
                return null;
            }
        );

    /// <summary>The arguments of each call of a member so far.</summary>
    public IReadOnlyList<object?[]> CallsTo(string member)
    {
        lock (calls)
            return [.. calls.Where(call => call.Member == member).Select(call => call.Arguments)];
    }

    protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
    {
        var member = targetMethod!.Name.Replace("get_", "");
        lock (calls)
            calls.Add((member, args ?? []));
        return answers.TryGetValue(member, out var answer) ? answer(args ?? []) : Nothing(targetMethod.ReturnType);
    }

    static object? Nothing(Type type)
    {
        if (type == typeof(Task))
            return Task.CompletedTask;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IObservable<>))
            return Activator.CreateInstance(typeof(Subject<>).MakeGenericType(type.GenericTypeArguments));
        return type.IsValueType && type != typeof(void) ? Activator.CreateInstance(type) : null;
    }
}
