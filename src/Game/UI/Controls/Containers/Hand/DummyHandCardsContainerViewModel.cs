/*
 * Finds a view for a card in one team's hand and makes the row of views on demand. TryGetCard
 * looks up the card's place in the current model, and LayOut then spawns the views that are
 * missing, spaces them along the spread and hands each its pair of models. Views are kept for
 * reuse, and surplus ones are switched off.
 */
using System.Diagnostics.CodeAnalysis;
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.State;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Lends effects a view of any card in the opponent's hand. The row is made only when one is asked for.</summary>
public sealed class DummyHandCardsContainerViewModel : ViewModel<DummyHandCardsContainerModel>
{
    public ITemplate<HandCardViewModel>? handCard;
    public Transform? container;
    public Vector3 spread = Vector3.Right;

    readonly List<HandCardViewModel> row = [];
    /// <summary>
    /// Can lag behind Model, since a new model alone lays nothing out.
    /// </summary>
    DummyHandCardsContainerModel? laidOut;

    public IEnumerable<HandCardViewModel> SpawnedCards => row.Take(laidOut?.CardIndexes.Count ?? 0);

    public bool TryGetCard(CharacterRef card, [NotNullWhen(true)] out HandCardViewModel? view)
    {
        var place = Model?.TeamIndex == card.Team ? Model.CardIndexes.IndexOf(card.Card) : -1;
        // Each successful lookup lays out the whole row again, which also resets the local
        // position of views lent out before.
        if (place >= 0 && Model is not null)
            LayOut(Model);
        // A place of -1, for another team or an unknown card, gives null here.
        view = row.ElementAtOrDefault(place);
        return view is not null;
    }

    protected override void OnModelChanged(DummyHandCardsContainerModel model) { }

    void LayOut(DummyHandCardsContainerModel model)
    {
        if (handCard is null || container is null)
            return;

        while (row.Count < model.CardIndexes.Count)
            row.Add(handCard.Instantiate(container));

        laidOut = model;
        foreach (var (place, view) in row.Index())
        {
            view.SetActive(place < model.CardIndexes.Count);
            if (place >= model.CardIndexes.Count)
                continue;

            view.Transform.LocalPosition = (place - (row.Count - 1) / 2f) * spread;
            view.StandIn(model.HandCardModels[place], model.NextHandCardModels[place]);
        }
    }
}
