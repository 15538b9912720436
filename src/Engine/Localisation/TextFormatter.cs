/*
 * Fills text templates through one shared SmartFormat formatter. Format wraps the variables in a
 * Scope and passes it as the sole argument, by which VariableSource, asked before the built-in
 * sources, recognises its calls. Formatting errors are ignored rather than thrown.
 */
using System.Globalization;
using SmartFormat;
using SmartFormat.Core.Extensions;
using SmartFormat.Core.Settings;

namespace Games.Quillmoor.Engine.Localisation;

/// <summary>Fills the placeholders of a text: "{0}", "{Name}", "{0:plural:card|cards}", "{started:Resume|Start}".</summary>
static class TextFormatter
{
    static readonly SmartFormatter Formatter = Smart
        .CreateDefaultSmartFormat(new SmartSettings { Formatter = { ErrorAction = FormatErrorAction.Ignore } })
        .InsertExtension(0, new VariableSource());

    public static string Format(string template, IReadOnlyDictionary<string, object?> variables, CultureInfo culture) =>
        template.Contains('{') ? Formatter.Format(culture, template, new Scope(variables)) : template;

    sealed record Scope(IReadOnlyDictionary<string, object?> Variables);

    // Numbered placeholders are looked up by name too, and one without a value renders as nothing.
    sealed class VariableSource : ISource
    {
        public bool TryEvaluateSelector(ISelectorInfo selector)
        {
            // Only the first selector is a variable name: in {Name.Length}, Length goes to the
            // other sources.
            if (selector.SelectorIndex > 0 || selector.FormatDetails.OriginalArgs is not [Scope scope])
                return false;

            var found = scope.Variables.TryGetValue(selector.SelectorText, out var value);
            // Within a nested format the current value may no longer be the Scope, and an unknown
            // name is then left to the other sources.
            if (!found && selector.CurrentValue is not Scope)
                return false;

            selector.Result = value is LocalisedString nested ? nested.GetText() : value;
            return true;
        }
    }
}
