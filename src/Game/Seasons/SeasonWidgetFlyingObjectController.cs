using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;

namespace QuillmoorGames.Velk.Game.Seasons;

/// <summary>Fills the hub's season button as flying experience reaches it, and shows the true figures once it has all arrived.</summary>
public sealed class SeasonWidgetFlyingObjectController : Component
{
    public SeasonWidgetViewModel seasonWidget = null!;
    public FlyingObjectsTarget? flyingObjectsTarget;

    [Inject]
    ISeasonService seasonService = null!;

    CurrentSeason? season;

    protected override void OnCreated() =>
        seasonService
            .ActiveSeason.Subscribe(active =>
            {
                season = active;
                if (seasonWidget.Model is not { SeasonAvailable: true })
                    Rebuild();
            })
            .AddTo(this);

    protected override void OnEnabled() => Rebuild();

    protected override void OnStart()
    {
        flyingObjectsTarget?.Finished.Subscribe(_ => Rebuild()).AddTo(this);
        flyingObjectsTarget?.ObjectHit.Subscribe(AddExperience).AddTo(this);
    }

    // The badge and the press come from the hub, and must outlast a rebuild.
    void Rebuild() =>
        seasonWidget.Model = new(season)
        {
            CtaModel = seasonWidget.Model?.CtaModel,
            OnClick = seasonWidget.Model?.OnClick,
        };

    void AddExperience(int amount)
    {
        if (seasonWidget.Model is not { } model || season is null)
            return;

        model.SeasonPassLevelXp += amount;
        if (model.SeasonPassLevelXp >= model.SeasonPassLevelXpRequired)
        {
            model.SeasonLevel = Math.Min(model.SeasonLevel + 1, season.GetLevel());
            (model.SeasonPassLevelXp, model.SeasonPassLevelXpRequired) = (0, season.GetNextLevelRequiredXp());
        }

        seasonWidget.Model = model;
    }
}
