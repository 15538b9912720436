/*
 * Pairs each property of ISettingsService with its namesake in LocalGameData by reflection, and
 * moves values between the two. Restore copies the saved value into the live setting; Follow
 * carries later changes back while someone is subscribed. The base class has no type parameter, so
 * settings of different types fit in one list, and the generic subclass does the typed work.
 */
using System.Reflection;
using QuillmoorGames.Velk.Game.Settings;

namespace QuillmoorGames.Velk.Game.Data;

/// <summary>
/// A member of <see cref="ISettingsService"/>, which the save file keeps in the member of <see cref="LocalGameData"/> with
/// the same name and type.
/// </summary>
abstract class RememberedSetting
{
    public static IReadOnlyList<RememberedSetting> All { get; } =
    [.. typeof(ISettingsService).GetProperties().Select(WithItsRecord)];

    public abstract void Restore(ISettingsService settings, LocalGameData save);

    /// <summary>Puts each new value into the record, and says so.</summary>
    public abstract IObservable<Unit> Follow(ISettingsService settings, LocalGameData save);

    /// <summary>
    /// Runs while All is initialised, so one setting without a matching record makes the whole
    /// class unusable. A ReactiveProperty&lt;bool&gt;, for example, needs a bool property of the
    /// same name.
    /// </summary>
    static RememberedSetting WithItsRecord(PropertyInfo setting)
    {
        var stored =
            typeof(LocalGameData).GetProperty(setting.Name)
            ?? throw new MissingMemberException(nameof(LocalGameData), setting.Name);
        if (setting.PropertyType != typeof(ReactiveProperty<>).MakeGenericType(stored.PropertyType))
            throw new MissingMemberException($"{nameof(LocalGameData)} has another type for {setting.Name}.");

        var type = typeof(RememberedSetting<>).MakeGenericType(stored.PropertyType);
        // Both arguments are PropertyInfo, so swapping them would still compile; the setting must
        // come first.
        return (RememberedSetting)Activator.CreateInstance(type, setting, stored)!;
    }
}

sealed class RememberedSetting<T>(PropertyInfo setting, PropertyInfo stored) : RememberedSetting
{
    /// <summary>
    /// Binding the accessors once keeps reflection out of later reads and writes. The stored
    /// property needs a setter as well as a getter.
    /// </summary>
    readonly Func<ISettingsService, ReactiveProperty<T>> live = setting.GetMethod!.CreateDelegate<
        Func<ISettingsService, ReactiveProperty<T>>
    >();
    readonly Func<LocalGameData, T> read = stored.GetMethod!.CreateDelegate<Func<LocalGameData, T>>();
    readonly Action<LocalGameData, T> write = stored.SetMethod!.CreateDelegate<Action<LocalGameData, T>>();

    public override void Restore(ISettingsService settings, LocalGameData save) => live(settings).Value = read(save);

    /// <summary>
    /// Values equal to the record are dropped, so a restored setting does not count as a change.
    /// Call Restore before subscribing, or the setting's current value replaces the saved one.
    /// </summary>
    public override IObservable<Unit> Follow(ISettingsService settings, LocalGameData save) =>
        live(settings)
            .Where(value => !EqualityComparer<T>.Default.Equals(value, read(save)))
            .Do(value => write(save, value))
            .Select(_ => Unit.Default);
}
