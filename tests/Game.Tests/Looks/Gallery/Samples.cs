/*
 * Finds a view's sample models by reflection and puts a chosen one into the view's Model property.
 * Of lists them by name, and a caller passes one of them to Show together with the view.
 */
using System.Collections;
using System.Reflection;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>The sample models that a view model offers, under StaticTestData or TestData.</summary>
static class Samples
{
    const BindingFlags Anywhere =
        BindingFlags.Public | BindingFlags.Static | BindingFlags.Instance | BindingFlags.FlattenHierarchy;

    /// <summary>
    /// In order of preference: the first of these that holds a dictionary is used, and the other is
    /// ignored.
    /// </summary>
    static readonly string[] Sources = ["StaticTestData", "TestData"];

    /// <summary>Models are changed by the views that show them, so each call makes new ones.</summary>
    public static List<(string Name, object Model)> Of(object view)
    {
        // Compares names over all properties, because looking one up by name can be ambiguous when
        // a derived class redeclares it with another type.
        var tables = Sources
            .SelectMany(name => view.GetType().GetProperties(Anywhere).Where(property => property.Name == name))
            .Select(property => property.GetValue(view));
        return tables.OfType<IDictionary>().FirstOrDefault() is { } table
            ? [.. table.Keys.Cast<object>().Where(key => table[key] is not null).Select(key => ($"{key}", table[key]!))]
            : [];
    }

    public static void Show(object view, object model)
    {
        // A view may take several kinds of model, so the interface that fits this one is chosen;
        // failing that, the class's own property is used.
        var contract = view.GetType()
            .GetInterfaces()
            .FirstOrDefault(type =>
                type.IsGenericType
                && type.GetGenericTypeDefinition() == typeof(IViewModel<>)
                && type.GenericTypeArguments[0].IsInstanceOfType(model)
            );
        var property = (contract ?? view.GetType()).GetProperty(nameof(IViewModel<>.Model))!;
        // An exception in the setter arrives as itself, without the wrapper that reflection would
        // put around it.
        property.SetValue(view, model, BindingFlags.DoNotWrapExceptions, null, null, null);
    }
}
