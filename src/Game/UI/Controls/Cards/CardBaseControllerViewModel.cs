/*
 * Keeps one card body in step with its model. A plain model change sets up the body and writes the
 * figures directly; a transition sets up the body, then hands the figures to their own transitions
 * and waits for both. Both paths go through SetUpBody, which reuses the body while the level stays
 * the same and otherwise calls ReplaceBody. The visibility flags live here and not on the body, so
 * they survive its replacement.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Data.Mappings;

namespace QuillmoorGames.Velk.Game.UI.Controls;

/// <summary>Owns a card's body. It makes the body for the card's level, and replaces it when the level changes.</summary>
public sealed class CardBaseControllerViewModel : AnimatedViewModel<CardBaseControllerModel>
{
    public Transform container = null!;
    public CardLevelToTemplateMapping? cardLevelToTemplateMapping;

    /// <summary>
    /// The level that the present body was made for; it means nothing while there is no body.
    /// </summary>
    int cardBaseLevel;
    bool showCost = true;
    bool showPower = true;
    bool showName = true;

    public CardBase? CardBase { get; private set; }

    /// <summary>A figure is shown unless its flag is explicitly false.</summary>
    public void UpdateComponentVisibility(FullCardVisibility.Values visibility)
    {
        (showCost, showPower) = (visibility.ShowCost != false, visibility.ShowPower != false);
        showName = visibility.ShowName != false;
        ApplyVisibility();
    }

    protected override async Task Transition(CardBaseControllerModel newModel)
    {
        // The body must come first, because the figures awaited below belong to it and a level
        // change replaces them.
        SetUpBody(newModel);
        await Wait.All(
            CardBase?.BloodStat?.TransitionToModel(newModel.Blood) ?? Task.CompletedTask,
            CardBase?.PowerStat?.TransitionToModel(newModel.Influence) ?? Task.CompletedTask
        );
        StoreModel(newModel);
    }

    protected override void OnModelChanged(CardBaseControllerModel model)
    {
        SetUpBody(model);
        SetStats(model);
    }

    void SetUpBody(CardBaseControllerModel model)
    {
        if (!CardBase.Exists() || cardBaseLevel != model.CardLevel)
            ReplaceBody(model);
        // Without a mapping or a template for the level there is nothing to fill in.
        if (CardBase is not { } body)
            return;

        // A body instantiated from a template has layers of its own, so it takes over this
        // object's layer.
        body.SceneObject.SetLayerRecursively(SceneObject.Layer);
        // An empty model clears the layers that a reused body may still hold from an earlier card.
        body.ImageLayerContainerViewModel?.Model = model.ImageLayerContainerModel ?? new();
        body.SetNameAndRarity(model.Name, model.Rarity);
        body.SetClanMaterial(model.Clan);
        body.SetEdition(model.BaseId);
        body.SetThumbnail(model.ThumbnailAssetId);
        body.powerIconAnimator?.Enabled = model.EnablePowerIconAnimator;
    }

    void ReplaceBody(CardBaseControllerModel model)
    {
        // The search covers the container and not just the CardBase property, so a body already
        // placed in the scene goes too. The list is copied because destroying children may alter
        // the collection being walked.
        foreach (var old in container.Children.Where(child => child.GetComponent<CardBase>() is not null).ToList())
            old.SceneObject.Destroy();

        CardBase = cardLevelToTemplateMapping
            ?.GetDataForId(model.CardLevel)
            ?.Instantiate(container)
            .GetComponent<CardBase>();
        cardBaseLevel = model.CardLevel;
        // A new body's labels hold the template's text. Writing the figures now means that a
        // transition which follows finds the right number and queues no change from a meaningless
        // one.
        SetStats(model);

        // A new body would otherwise bring back a figure that was hidden on the old one.
        ApplyVisibility();
    }

    void SetStats(CardBaseControllerModel model)
    {
        CardBase?.BloodStat?.Model = model.Blood;
        CardBase?.PowerStat?.Model = model.Influence;
    }

    void ApplyVisibility()
    {
        CardBase?.ShowName(showName);
        CardBase?.ShowBlood(showCost);
        CardBase?.ShowInfluence(showPower);
    }
}
