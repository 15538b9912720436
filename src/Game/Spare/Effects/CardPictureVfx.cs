/*
 * Plays effects on a picture of a card while the card's own visuals are hidden. Play captures the
 * picture, puts an instance of the template where the visuals stand, hides them and hands that
 * instance, with a material of its own, to the subclass's Show. What was taken is held in one
 * composite that is disposed when Show's task ends, so a subclass must not complete that task
 * while the picture is still needed.
 */
using Games.Quillmoor.UIFramework;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.Utils;
using static QuillmoorGames.Velk.Game.Data.Consts;

namespace QuillmoorGames.Velk.Game.Match.VFX.Legacy;

/// <summary>Puts a picture of a card in the card's place. Whatever a play takes is released however it ends.</summary>
public abstract class CardPictureVfx : BaseMatchVfxAsset
{
    public Material? material;
    public ITemplate<SceneObject>? template;

    public sealed override async Task Play(Parameters parameters, int index = 0)
    {
        if (material is null || template is null)
            return;

        var visuals = parameters.Require<Transform>(VFXParameters.VisualsTransform, index);
        using var taken = new CompositeDisposable();
        var picture = await CardPictures.Capture(
            parameters.GetParam<FullCardModel>(VFXParameters.FullCardModel),
            taken
        );

        var standIn = template.Instantiate();
        taken.Add(Disposable.Create(standIn.Destroy));
        standIn.Transform.SetPositionAndRotation(visuals.Position, visuals.Rotation);
        visuals.SetActive(false);

        // A copy for this play, so that the texture and the values set on it don't alter the
        // shared material.
        var look = new Material(material) { MainTexture = picture };
        taken.Add(Disposable.Create(look.Destroy));
        await Show(standIn, look, visuals, parameters.GetSpeed());
    }

    protected abstract Task Show(SceneObject standIn, Material look, Transform visuals, float speed);
}

/// <summary>Dissolves a picture of the card, and then shows the card again.</summary>
public sealed class BasicRenderTexture : CardPictureVfx
{
    public EasingUtils.CurveParams curve = new();

    protected override async Task Show(SceneObject standIn, Material look, Transform visuals, float speed)
    {
        using var restore = Disposable.Create(() => visuals.OrNull()?.SetActive(true));
        standIn.Transform.SetWorldScale(new(visuals.WorldScale.X));
        standIn.GetComponentInChildren<MeshRenderer>()?.SharedMaterial = look;
        // Runs _Progress downwards: t = 0.25 gives 0.75, and a curve that overshoots to t = 1.1
        // gives 0 rather than -0.1.
        await EasingUtils.Ease(curve.WithMultipliedSpeed(speed), t => look.SetFloat("_Progress", Maths.Clamp01(1 - t)));
    }
}

/// <summary>Throws a picture of the card away as a particle; the card stays hidden.</summary>
public sealed class DiscardVfx : CardPictureVfx
{
    public float lifetime = 2;

    protected override async Task Show(SceneObject standIn, Material look, Transform visuals, float speed)
    {
        var particles = standIn.GetComponentInChildren<ParticleSystem>();
        particles?.SharedMaterial = look;
        particles?.Emit(1);
        await Wait.All(Wait.While(() => particles.Exists() && particles.IsPlaying), Wait.Seconds(lifetime));
    }
}
