/*
 * Forwards the life of an effect to one chosen child. SetupAsIndex asks the subclass's Select for
 * it, shows only that child and sets it up. Playing, updates and removal then go to SelectedVfx,
 * which is null until that point. In AddToDirector the selector's own end is tied to that of the
 * child's entry.
 */
using QuillmoorGames.Velk.Game.Match.VFX.VfxPlayers;

namespace QuillmoorGames.Velk.Game.Match.VFX.Selectors;

/// <summary>An effect whose children are whole effects, of which it plays the one that suits the parameters.</summary>
public abstract class BaseVfxSelector : BaseMatchVfx
{
    public BaseMatchVfx? SelectedVfx { get; private set; }

    public override TimelinePlayer? PlayableDirector => SelectedVfx?.PlayableDirector;

    protected override bool EndsWhenShown => SelectedVfx is null || SelectedVfx.Skip;

    public override void AddToDirector(IScenePlayableDirector director)
    {
        var entry = SelectedVfx?.MakePlayableGraphEntry(director);
        // An entry taken straight from MakePlayableGraphEntry lacks this hook, so its end does not
        // by itself dispose the selector.
        entry?.Options.DisposeAction += Dispose;
        director.AddPlayableGraphEntry(entry);
    }

    public override PlayableGraphEntry? MakePlayableGraphEntry(IScenePlayableDirector director) =>
        Skip ? null : SelectedVfx?.MakePlayableGraphEntry(director);

    /// <summary>
    /// The choice is not made again here, even if the new parameters would lead Select to another
    /// child.
    /// </summary>
    public override void UpdateParameters(Parameters parameters) => SelectedVfx?.UpdateParameters(parameters);

    public override void AddRemovalToDirector(IScenePlayableDirector director)
    {
        // With nothing selected there is no child to play a removal, so the selector ends at once.
        if (SelectedVfx is null)
            Dispose();
        else
            SelectedVfx.AddRemovalToDirector(director);
    }

    protected abstract BaseMatchVfx? Select(Parameters parameters, int index);

    protected override async Task SetupAsIndex(Parameters parameters, int index)
    {
        await base.SetupAsIndex(parameters, index);
        SelectedVfx = Select(parameters, index);
        ShowOnlySelected();
        if (SelectedVfx is not null)
            await SelectedVfx.Setup(parameters, index);
    }

    protected override async Task PlayNow(Parameters parameters)
    {
        if (SelectedVfx is not { } selected)
            return;

        await selected.Play(parameters);

        // A child without a timeline has no entry whose end would hand the selector back.
        if (!selected.IsShown() && !IsDestroyed)
            Dispose();
    }

    /// <summary>
    /// Enabling before setup hides every child, since nothing is selected yet.
    /// </summary>
    protected override void OnEnabled() => ShowOnlySelected();

    void ShowOnlySelected()
    {
        foreach (var child in Transform.Children)
            child.SetActive(child == SelectedVfx?.Transform);
    }
}
