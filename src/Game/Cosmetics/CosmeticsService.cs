/*
 * Holds the inventory, the equipped choice and the new marks as subjects that start empty and
 * replay their latest value. The inventory comes from replies and from "cosmetic" pushes, both
 * through PublishInventory. The equipped choice comes from the account's metadata, except while a
 * choice is being sent: EquipCosmetics then shows it at once, and openChoices holds the account's
 * version back until the server has answered.
 */
using QuillmoorGames.Velk.Game.Account;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Data.Mappings;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;

namespace QuillmoorGames.Velk.Game.Cosmetics;

/// <summary>Keeps the cosmetic inventory, the choice equipped on the account, and the new marks on the device.</summary>
public sealed class CosmeticsService : ServerFeatureService, ICosmeticsService
{
    const string InventoryProcedure = "get_cosmetics";

    readonly BehaviorSubject<CosmeticInventoryState> cosmetics = new([]);
    readonly BehaviorSubject<EquippedCosmetics> equipped = new([]);
    readonly BehaviorSubject<Dictionary<CosmeticType, List<string>>> newCosmetics = new([]);

    /// <summary>The choices that the server has yet to answer. What the account says meanwhile may be older.</summary>
    readonly ReactiveProperty<int> openChoices = new();

    [Inject]
    ILocalGameDataService localData = null!;

    [Inject]
    CosmeticTypeToLocalizedStringMapping typeNames = null!;

    public IObservable<CosmeticInventoryState> Cosmetics => cosmetics;
    public IObservable<EquippedCosmetics> OnEquippedChanged => equipped;
    public EquippedCosmetics Equipped => equipped.Value;
    public IObservable<Dictionary<CosmeticType, List<string>>> NewCosmetics => newCosmetics;

    public async Task UpdateCosmetics()
    {
        // The inventory goes out before the account is refreshed, so GetCosmetic can already find
        // what the account says is equipped.
        PublishInventory(await Connection.SendRpc(InventoryProcedure, useSocket: true).ConvertExceptions());
        await Connection.UpdateAccount();
    }

    public void RegisterCosmeticAsNew(CosmeticType type, string id) => localData.AddNewCosmetic(type, id);

    public void ViewCosmeticsOfType(CosmeticType type) => localData.ClearNewCosmetics(type);

    public void EquipCosmetic(CosmeticType type, string id) => EquipCosmetics(new() { [type] = id });

    /// <summary>
    /// An empty id stands for nothing equipped. GetCosmetic returns null for it, so no new mark is
    /// touched.
    /// </summary>
    public void UnequipCosmetic(CosmeticType type) => EquipCosmetic(type, "");

    public void EquipCosmetics(EquippedCosmetics request)
    {
        foreach (var (type, id) in request)
        {
            // Changes the published dictionary in place, so types missing from the request keep
            // their choice. Subscribers learn of it from the OnNext after the loop.
            Equipped[type] = id;
            if (GetCosmetic(type, id) is not null)
                localData.RemoveNewCosmetic(type, id);
        }

        equipped.OnNext(Equipped);
        Equip(request).Forget();
    }

    public CosmeticState? GetCosmetic(CosmeticType type, string? id) =>
        string.IsNullOrEmpty(id) ? null : cosmetics.Value.Get(type).GetValueOrDefault(id);

    public LocalisedString? GetCosmeticTypeLocString(CosmeticType type) => typeNames.GetDataForId(type);

    public void ProcessDummyAward(IReadOnlyList<SingleRewardData> rewards)
    {
        if (rewards.Count == 0)
            return;

        foreach (var reward in rewards.Where(reward => reward.CosmeticType != CosmeticType.Invalid))
        {
            RegisterCosmeticAsNew(reward.CosmeticType, reward.Id);
            // An id missing from the inventory is still marked as new, but there is nothing to
            // unlock. The flag lasts until the next inventory from the server replaces these
            // objects.
            GetCosmetic(reward.CosmeticType, reward.Id)?.Unlocked = true;
        }

        cosmetics.OnNext(cosmetics.Value);
    }

    /// <summary>Not over the socket, which may be what has gone silent.</summary>
    public override async Task Reread() => PublishInventory(await Connection.Call(InventoryProcedure));

    protected override void ProcessUpdate(string? eventType, string? payload)
    {
        if (eventType == "cosmetic")
            PublishInventory(payload);
    }

    [Inject]
    void Initialise()
    {
        // Runs when the account changes and when openChoices changes, but passes only at zero.
        // With two choices under way the count goes 2, 1, 0, and the account is applied at the
        // last step.
        Connection
            .Account.CombineLatest(openChoices, (account, open) => (account, open))
            .Where(now => now.open == 0)
            .Select(now => now.account)
            .Subscribe(account =>
                equipped.OnNext(WireJson.Read<AccountMetadata>(account?.User?.Metadata)?.EquippedCosmetics ?? [])
            )
            .AddTo(Disposables);
        localData.OnChanged.Subscribe(data => newCosmetics.OnNext(data?.NewCosmetics ?? [])).AddTo(Disposables);
        LoadOnceConnected(UpdateCosmetics).Forget();
    }

    async Task Equip(EquippedCosmetics request)
    {
        // Runs before the first await, so the account is already held back when EquipCosmetics
        // returns.
        openChoices.Value++;
        try
        {
            await Changes.Send(() => SendEquip(request));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            await Changes.Reread();
        }
        finally
        {
            // Reaching zero republishes the last known account. After a success SendEquip has
            // refreshed it, so the choice stays; after a refusal it still holds the old choice,
            // which undoes the early display.
            openChoices.Value--;
        }
    }

    async Task SendEquip(EquippedCosmetics request)
    {
        await Connection.Call("equip_cosmetics", request);
        // Must finish before openChoices falls, or the older metadata would briefly replace the
        // new choice.
        await Connection.UpdateAccount();
    }

    void PublishInventory(string? json) => cosmetics.OnNext(WireJson.Read<CosmeticInventoryState>(json) ?? []);
}
