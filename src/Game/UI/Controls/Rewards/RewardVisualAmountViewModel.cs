/*
 * Words the amount of a reward and shows a multiplier beside it. Word picks the first entry of
 * rewardLocStrings that fits the type and id, and fills it with the multiplier, the amount and a
 * name that NameOf finds for cards and titles. An empty wording hides the amount, whichever form
 * the text takes.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>The wording of an amount of one kind of asset, or of one asset when it has an id.</summary>
public sealed record AssetTypeLocalization(
    AssetType AssetType,
    LocalisedString LocalizedString,
    string? AssetId = null
);

/// <summary>Shows how much of a reward there is. A kind of reward without a wording shows no amount.</summary>
public sealed class RewardVisualAmountViewModel : ViewModel<RewardVisualAmountModel>
{
    public SceneObject? amountContainer;
    public Label? amountText;
    public SceneObject? multiplierContainer;
    public Label? multiplierText;
    public bool localizeText = true;
    /// <summary>
    /// Order matters, as the first match is taken: an entry for one AssetId has to stand before the
    /// general entry of the same type.
    /// </summary>
    public List<AssetTypeLocalization> rewardLocStrings = [];

    [Inject]
    ICardDataService cardDataService = null!;

    [Inject]
    ICosmeticsService cosmeticsService = null!;

    [Inject]
    IServerLocalisationService serverLocalisationService = null!;

    protected override void OnModelChanged(RewardVisualAmountModel model)
    {
        if (amountText is null)
            return;

        var wording = Word(model);
        // With localizeText off the bare number is shown unless the model asks for words, yet the
        // wording still decides whether it is visible.
        amountText.Text = localizeText || model.ShouldLocalise ? wording : $"{model.Amount}";
        amountText.SetActive(wording != "");
        amountContainer?.SetActive(wording != "");

        if (multiplierContainer is null || multiplierText is null)
            return;

        // A single reward needs no multiplier: 1 hides it, 3 shows x3.
        multiplierContainer.SetActive(model.Multiplier > 1);
        multiplierText.Text = $"x{model.Multiplier}";
    }

    string Word(RewardVisualAmountModel model)
    {
        var entry = rewardLocStrings.Find(entry =>
            entry.AssetType == model.AssetType
            && (string.IsNullOrEmpty(entry.AssetId) || entry.AssetId == model.AssetId)
        );
        if (entry is null)
            return "";

        return new LocTextData(entry.LocalizedString, model.Multiplier, model.Amount, NameOf(model))
            .MakeLocString()
            .GetText();
    }

    string? NameOf(RewardVisualAmountModel model) =>
        model.AssetType switch
        {
            AssetType.Character or AssetType.SpecificCardExperience => CardName(model.AssetId ?? ""),
            AssetType.Title => serverLocalisationService.GetString(
                cosmeticsService.GetCosmetic(CosmeticType.Title, model.AssetId)?.Name
            ),
            _ => "",
        };

    string CardName(string cardId)
    {
        // A card missing from the catalogue is logged and leaves the name empty, so the wording
        // can still be shown.
        try
        {
            return serverLocalisationService.GetString(cardDataService.GetCard(cardId).Name) ?? "";
        }
        catch (CardNotFound error)
        {
            GameLogger.Exception(error);
            return "";
        }
    }
}
