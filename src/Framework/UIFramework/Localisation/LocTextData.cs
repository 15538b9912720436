using System.Globalization;

namespace Games.Quillmoor.UIFramework.Localisation;

/// <summary>A string-table entry with the values of its placeholders. Every new value counts as a change.</summary>
public readonly record struct LocTextData
{
    /// <summary>Takes positional arguments, which fill {0}, {1} and so on, or one dictionary of named arguments.</summary>
    public LocTextData(LocalisedString? locString, params object?[]? arguments)
    {
        LocString = locString;
        Variables = arguments switch
        {
            null => [],
            [IEnumerable<KeyValuePair<string, object?>> named] => named
                .Where(entry => entry.Value is not null)
                .ToDictionary(entry => entry.Key, entry => ArgumentToVariable(entry.Value)),
            _ => arguments
                .Index()
                .ToDictionary(
                    entry => entry.Index.ToString(CultureInfo.InvariantCulture),
                    entry => ArgumentToVariable(entry.Item)
                ),
        };
    }

    public LocalisedString? LocString { get; }

    public Dictionary<string, object?> Variables { get; }

    /// <summary>Texts, flags, numbers and nested entries can fill a placeholder; anything else gives null.</summary>
    public static object? ArgumentToVariable(object? argument) =>
        argument switch
        {
            LocTextData nested => nested.MakeLocString(),
            LocalisedString or string or bool or float or double => argument,
            byte or sbyte or short or ushort or int or uint or long or ulong => argument,
            _ => null,
        };

    /// <summary>Replaces the variables of a reference with this value's.</summary>
    public void UpdateLocString(LocalisedString locString)
    {
        locString.Variables.Clear();
        foreach (var (name, variable) in Variables ?? [])
            locString.Variables.Add(name, variable);
    }

    /// <summary>A reference of its own to the same entry, carrying these variables.</summary>
    public LocalisedString MakeLocString()
    {
        var copy = LocString?.CopyReference() ?? new LocalisedString();
        UpdateLocString(copy);
        return copy;
    }
}
