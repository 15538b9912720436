/*
 * Keeps one card slot view and one board slot view per slot id, and brings both in line with each
 * new grid model. A transition places the card slots, waits until all of them have finished their
 * own transitions, and only then dresses the board; a directly set model does the same without
 * waiting and with snapped animations. Dress also removes views whose slots are gone, so they stay
 * until the card slots have settled. Card views are keyed by the slot models and board views by
 * the slot positions.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Lays the board out: a card slot and its dressing for every slot of the state.</summary>
public sealed class CardGridViewModel : AnimatedViewModel<CardGridModel>
{
    const string EverySlot = "All";

    public Transform container = null!;
    public ITemplate<CardSlotViewModel> cardSlotTemplate = null!;
    public ITemplate<BoardSlotViewModel> boardSlotTemplate = null!;
    public Vector2 cardSlotSize;
    public Vector2 cardSpacing;
    public Colour playerSlotColour;
    public Colour opponentSlotColour;
    public Colour unownedSlotColour;
    public EasingUtils.CurveParams slotMovementCurve = new();

    readonly Dictionary<string, CardSlotViewModel> cardSlots = [];
    readonly Dictionary<string, BoardSlotViewModel> boardSlots = [];
    /// <summary>
    /// The latest movement of each card slot, kept so that a newer one can cancel it.
    /// </summary>
    readonly Dictionary<string, LatestRun> moves = [];

    public ISlotPositions? GetSlot(string? slotId) => slotId is null ? null : cardSlots.GetValueOrDefault(slotId);

    protected override async Task Transition(CardGridModel newModel)
    {
        // The spread starts all slot transitions before the wait begins, so they run side by side.
        await Wait.All([
            .. newModel.CardSlotModels.Select(slot => PlaceCardSlot(newModel, slot.Key).TransitionToModel(slot.Value)),
        ]);
        Dress(newModel, snap: false);
        StoreModel(newModel);
    }

    protected override void OnModelChanged(CardGridModel model)
    {
        foreach (var (id, slot) in model.CardSlotModels)
            PlaceCardSlot(model, id).Model = slot;
        Dress(model, snap: true);
    }

    static void RemoveStale<TView>(Dictionary<string, TView> views, IEnumerable<string> current)
        where TView : Component
    {
        // The ids are copied to a list first, because the loop removes entries from the dictionary
        // it compares.
        foreach (var id in views.Keys.Except(current).ToList())
        {
            views[id].OrNull()?.SceneObject.Destroy();
            views.Remove(id);
        }
    }

    /// <summary>
    /// Narrows the tutorial stages to those with a support highlight for this display id or for
    /// every slot, and takes the ignored slots from the first such highlight.
    /// </summary>
    static FtueStagesModel SupportStages(CardGridModel grid, string displayId)
    {
        return new(grid.FtueStages, stage => HighlightIn(stage) is not null, stage => HighlightIn(stage)?.IgnoredSlots);

        State.FtueHighlight? HighlightIn(FtueStage stage) =>
            stage.Highlights.Find(highlight =>
                highlight.Type == "support" && (highlight.SlotId == displayId || highlight.SlotId == EverySlot)
            );
    }

    Vector3 PositionOf(CardGridModel grid, string id)
    {
        // A grid without width or height places everything at the origin.
        if (grid.MaxGridSize.X == 0 || grid.MaxGridSize.Y == 0)
            return Vector3.Zero;

        // Centres the slot's cell on the grid, then scales it by slot size plus spacing; the
        // grid's Y becomes the world's Z. With MaxGridSize (1, 1) the half cells cancel out, so
        // slot (1, -1) with a pitch of 2 lands at (2, 0, -2).
        var place =
            (grid.SlotPositions.GetValueOrDefault(id) + new Vector2(0.5f) - grid.MaxGridSize / 2)
            * (cardSlotSize + cardSpacing);
        return new(place.X, 0, place.Y);
    }

    /// <summary>The view registered for a slot, else a spare one under the container, else a new one.</summary>
    TView ViewOf<TView>(Dictionary<string, TView> views, string id, ITemplate<TView> template)
        where TView : Component
    {
        var view =
            views.GetValueOrDefault(id).OrNull()
            ?? container
                .Children.Select(child => child.GetComponent<TView>())
                .FirstOrDefault(spare => spare is not null && !views.ContainsValue(spare))
            ?? template.Instantiate(container);
        // A spare view may be inactive, so it is switched on before it is registered.
        view.SetActive(true);
        return views[id] = view;
    }

    CardSlotViewModel PlaceCardSlot(CardGridModel grid, string id)
    {
        // Must be read before ViewOf, which registers the id; afterwards each slot would look
        // known.
        var isKnown = cardSlots.ContainsKey(id);
        var view = ViewOf(cardSlots, id, cardSlotTemplate);
        var (from, to) = (view.Transform.LocalPosition, PositionOf(grid, id));
        view.SceneObject.Name = id;

        // Two eases on one view would fight over its position. The new one starts from where the
        // view is now, so an interrupted move carries on without a jump.
        moves.GetValueOrDefault(id)?.Cancel();
        // Only a slot already on the board glides. A new view is put in place at once, as its
        // present position means nothing.
        if (isKnown && from != to)
            EasingUtils
                .Ease(
                    slotMovementCurve,
                    t => view.OrNull()?.Transform.LocalPosition = Maths.Lerp(from, to, t),
                    (moves[id] = new()).Begin()
                )
                .Forget();
        else
            view.Transform.LocalPosition = to;
        return view;
    }

    void Dress(CardGridModel grid, bool snap)
    {
        foreach (var id in grid.SlotPositions.Keys)
        {
            // Relies on positions and definitions having the same ids; a position without a
            // definition throws. Missing scoring falls back to an amount of 0.
            var definition = grid.SlotDefinitions[id];
            var view = ViewOf(boardSlots, id, boardSlotTemplate);
            view.Transform.LocalPosition = PositionOf(grid, id);
            view.Model = new(id, definition, grid.SlotScoring.GetValueOrDefault(id))
            {
                OwnerColour = definition.SlotController switch
                {
                    SlotController.Player => playerSlotColour,
                    SlotController.Opponent => opponentSlotColour,
                    _ => unownedSlotColour,
                },
                FtueStagesModel = SupportStages(grid, definition.DisplayID),
                SnapAnimations = snap,
                PlayerIsDraggingCard = grid.CardIsDragging,
            };
        }

        RemoveStale(cardSlots, grid.CardSlotModels.Keys);
        RemoveStale(boardSlots, grid.SlotPositions.Keys);
    }
}
