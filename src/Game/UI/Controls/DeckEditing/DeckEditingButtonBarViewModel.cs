/*
 * Passes presses of the two buttons to the model and locks both according to the tutorial's state.
 * Model is a plain property read at each press, so replacing it needs no redraw, and a null model
 * or callback makes a press do nothing.
 */
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>What the filter and sort buttons do.</summary>
public sealed record DeckEditingButtonBarModel(Action? OnFilter = null, Action? OnSort = null);

/// <summary>The filter and sort buttons, which are locked while the tutorial wants something else.</summary>
public sealed class DeckEditingButtonBarViewModel : Component, IViewModel<DeckEditingButtonBarModel?>
{
    public Button? filterButton;
    public Button? sortButton;

    [Inject]
    IFtueService ftueService = null!;

    public static IReadOnlyDictionary<string, DeckEditingButtonBarModel> StaticTestData =>
        new Dictionary<string, DeckEditingButtonBarModel> { ["Default"] = new() };

    public DeckEditingButtonBarModel? Model { get; set; }

    protected override void OnStart()
    {
        filterButton?.Clicked.Subscribe(_ => Model?.OnFilter?.Invoke()).AddTo(this);
        sortButton?.Clicked.Subscribe(_ => Model?.OnSort?.Invoke()).AddTo(this);
        // Usable when there is no status at all, or when its stage allows other interactions. A
        // status whose Stage is null fails the pattern too and locks both buttons.
        ftueService
            .FtueSequenceStatus.Select(status => status is null or { Stage.AllowOtherInteractions: true })
            .Subscribe(usable =>
            {
                filterButton?.Interactable = usable;
                sortButton?.Interactable = usable;
            })
            .AddTo(this);
    }
}
