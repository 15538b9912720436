namespace QuillmoorGames.Velk.Game.Match.VFX.PropertyTableHandlers;

/// <summary>How an effect feeds the handlers beneath it.</summary>
public static class PropertyTableHandlerExtensions
{
    /// <summary>Hands over a play's table and then its parameters. A negative index marks an update of a running play.</summary>
    public static void SetPropertiesAndParameters(
        this BasePropertyTableHandler handler,
        IPropertyTableSetter setter,
        Parameters? parameters,
        IReferenceTable? table,
        int index
    )
    {
        if (!handler.CheckSetter(setter))
            return;

        if (table is not null)
        {
            handler.ExposedPropertyTable = table;
            handler.SetExposedPropertyTable(table, index);
        }

        if (parameters is not null)
            handler.SetParameters(parameters, index);
    }

    /// <summary>Whether the setter is the nearest one above the handler, and not that of an effect further out.</summary>
    public static bool CheckSetter(this BasePropertyTableHandler handler, IPropertyTableSetter setter) =>
        handler.GetComponentInParent<IPropertyTableSetter>() == setter;
}
