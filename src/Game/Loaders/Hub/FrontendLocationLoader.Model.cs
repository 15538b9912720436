using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Decks;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Loaders;

public sealed partial class FrontendLocationLoader
{
    [Inject]
    IDeckService deckService = null!;

    [Inject]
    ICallToActionService callToActionService = null!;

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    protected override Task<IObservable<FrontendScreenModel>?> CreateModel(Uri url, Parameters? parameters)
    {
        var playArea = Observable.CombineLatest(
            deckService.SelectedDeck,
            deckService.GameModeList,
            nakamaConnection.Connected,
            CreatePlayArea
        );
        return Task.FromResult<IObservable<FrontendScreenModel>?>(
            nakamaConnection.Account.CombineLatest(
                playArea,
                (account, play) =>
                    new FrontendScreenModel
                    {
                        NameplateModel = new(account?.User, showRank: false),
                        PlayerProfileCallToActionModel = new()
                        {
                            Amount = cosmeticsService.NewCosmetics.Select(lists => lists.Values.Sum(ids => ids.Count)),
                        },
                        DailyTasksCallToActionModel = Badge(CallToActions.RoutineTasks),
                        LocationPlayAreaModel = play,
                    }
            )
        );
    }

    CallToActionModel Badge(string id) => new() { Amount = callToActionService.SubscribeToCta(id) };
}
