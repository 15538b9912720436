/*
 * Builds the cosmetics screen from five streams: the chosen tab, the inventory, the account, the
 * unseen cosmetics and the equipped ones. A press does not edit the model on screen. It pushes a
 * tab into currentTab or calls the cosmetics service, and the change returns through the streams
 * as a new model. Leaving a tab, by switching or by closing the screen, marks its cosmetics as
 * seen.
 */
using Games.Quillmoor.Navigation;
using Nakama;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Game.Loaders;

/// <summary>Loads the screen on which the player chooses among the cosmetics that they own.</summary>
public sealed class CustomisationScreenLocationLoader
    : BaseScreenLocationLoader<CustomisationScreenViewModel, CustomisationScreenModel>
{
    /// <summary>
    /// The tabs appear on the screen in this order.
    /// </summary>
    static readonly CosmeticType[] Tabs = [CosmeticType.Avatar, CosmeticType.Title, CosmeticType.CardBack];

    /// <summary>
    /// Holds its latest value, so the first model need not wait for a press and OnDestroyed can
    /// tell which tab was open last.
    /// </summary>
    readonly BehaviorSubject<CosmeticType> currentTab = new(CosmeticType.Avatar);

    [Inject]
    INakamaConnection nakamaConnection = null!;

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    /// <summary>
    /// There is no model until all five streams have given a value. A null account is held back
    /// because CreateScreenModel reads its user.
    /// </summary>
    protected override Task<IObservable<CustomisationScreenModel>?> CreateModel(Uri url, Parameters? parameters) =>
        Task.FromResult<IObservable<CustomisationScreenModel>?>(
            Observable.CombineLatest(
                currentTab,
                cosmeticsService.Cosmetics,
                nakamaConnection.Account.WhereNotNull(),
                cosmeticsService.NewCosmetics,
                cosmeticsService.OnEquippedChanged,
                CreateScreenModel
            )
        );

    /// <summary>The player has seen the tab that they leave, by whichever way.</summary>
    protected override void OnDestroyed() => cosmeticsService.ViewCosmeticsOfType(currentTab.Value);

    CustomisationScreenModel CreateScreenModel(
        CosmeticType tab,
        CosmeticInventoryState inventory,
        IApiAccount account,
        Dictionary<CosmeticType, List<string>> unseen,
        EquippedCosmetics equipped
    )
    {
        // Decides which of the two containers is filled. The other one stays null and its flag
        // hides it.
        var titles = tab == CosmeticType.Title;
        // Locked cosmetics are dropped here, which is why Choice can set Unlocked to true without
        // a check.
        var owned = inventory.Get(tab).Values.Where(cosmetic => cosmetic.Unlocked);
        return new()
        {
            NameplateModel = new(account.User, showRank: false),
            CustomisationTabContainerModel = new(Tabs.Select(Tab)),
            ShowCustomisationItems = !titles,
            ShowCustomisationTitles = titles,
            CustomisationItemContainerModel = titles
                ? null
                : new(
                    owned.Select(item =>
                        Choice(
                            new CustomisationItemModel
                            {
                                Id = item.Id,
                                Name = item.Name,
                                Type = tab,
                            },
                            item.Id
                        )
                    )
                ),
            CustomisationTitleContainerModel = titles
                ? new(owned.Select(title => Choice(new CustomisationTitleModel { Name = title.Name }, title.Id)))
                : null,
        };

        // A type with no entry among the unseen counts 0. The amount can be a fixed value, since a
        // change in the unseen cosmetics builds new tabs.
        CustomisationTabModel Tab(CosmeticType type) =>
            new()
            {
                Tab = type,
                Selected = type == tab,
                CallToActionModel = new() { Amount = Observable.Return(unseen.GetValueOrDefault(type)?.Count ?? 0) },
                OnTabPressed = () =>
                {
                    // Here tab is the one being left and type the one being opened, so the old tab
                    // is marked as seen before the switch.
                    cosmeticsService.ViewCosmeticsOfType(tab);
                    currentTab.OnNext(type);
                },
            };

        // Sets what items and titles have in common and returns the concrete type, so that each
        // container receives its own kind of model.
        T Choice<T>(T model, string id)
            where T : CustomisationChoiceModel
        {
            (model.Unlocked, model.Equipped) = (true, equipped.IsEquipped(tab, id));
            model.CallToActionModel = new()
            {
                Show = Observable.Return(unseen.GetValueOrDefault(tab)?.Contains(id) == true),
            };
            model.OnItemClicked = () => Choose(tab, id, model.Equipped);
            return model;
        }
    }

    /// <summary>Only a title can be taken off.</summary>
    void Choose(CosmeticType type, string id, bool isEquipped)
    {
        // Pressing an equipped avatar or card back does nothing, while pressing an equipped title
        // takes it off.
        if (!isEquipped)
            cosmeticsService.EquipCosmetic(type, id);
        else if (type == CosmeticType.Title)
            cosmeticsService.UnequipCosmetic(type);
    }
}
