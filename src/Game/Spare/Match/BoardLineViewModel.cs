/*
 * Stretches a line renderer between the model's two points and dresses it by type. Most types set
 * a fixed colour, width and material, while a contested line runs a colour tween between the two
 * sides' colours instead. The view owns one material copy at a time, held in instantiatedMaterial,
 * and must destroy it before making the next and when it is itself destroyed.
 */
using Games.Quillmoor.UIFramework;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>What a long line between two slots stands for.</summary>
public enum BoardLineType
{
    Board,
    PlayerSupport,
    OpponentSupport,
    StandOff,
    Shared,
    BrokenSupport,
    ContestedSupport,
}

/// <summary>A long line between two points of the board.</summary>
public sealed record BoardLineModel(
    Vector3 StartPosition,
    Vector3 EndPosition,
    Vector3 MiddlePosition,
    BoardLineType BoardLineType
)
{
    public bool Hide { get; init; }
}

/// <summary>Draws one long line of the board in the look of its type.</summary>
public sealed class BoardLineViewModel : ViewModel<BoardLineModel>
{
    public LineRenderer? lineRenderer;
    public TweenLineColour? tweenLineRendererColour;
    public float boardLineWidth;
    public float supportLineWidth;
    public float standOffLineWidth;
    public Material? boardLineMaterial;
    public Material? supportLineMaterial;
    public Material? standOffMaterial;
    public Material? brokenLineMaterial;

    /// <summary>These put the colour into the material instead of the line's points.</summary>
    public bool boardSetMaterialColour;
    public bool supportSetMaterialColour;
    public bool standOffSetMaterialColour;
    public bool brokenLineSetMaterialColour;
    public Colour boardLineColour = Colour.Black;
    public Colour playerLineColour = new(0, 0, 1, 1);
    public Colour opponentLineColour = Colour.Red;
    public Colour sharedLineColour = new(1, 1, 0, 1);
    public Colour brokenLineColour = Colour.Black;

    /// <summary>
    /// The copy made for the current look. Colours go into this copy, so the material assigned in
    /// the fields keeps its own.
    /// </summary>
    Material? instantiatedMaterial;

    protected override void OnDestroyed() => instantiatedMaterial?.Destroy();

    protected override void OnModelChanged(BoardLineModel model)
    {
        Transform.Position = model.StartPosition;
        lineRenderer?.SetActive(!model.Hide);
        // A hidden line is only moved and switched off. Its look stays as it was until a model
        // shows it again.
        if (lineRenderer is not { } line || model.Hide)
            return;

        line.SetPositions(model.StartPosition, model.EndPosition);
        // A contested line returns before the width and material are chosen, so it keeps those
        // already on the renderer.
        if (model.BoardLineType == BoardLineType.ContestedSupport)
        {
            ShowContest(line);
            return;
        }

        // The last arm serves both StandOff and Shared. A broken support has its own colour and
        // material but the width of a board line.
        var (inMaterial, colour, material, width) = model.BoardLineType switch
        {
            BoardLineType.Board => (boardSetMaterialColour, boardLineColour, boardLineMaterial, boardLineWidth),
            BoardLineType.PlayerSupport => (
                supportSetMaterialColour,
                playerLineColour,
                supportLineMaterial,
                supportLineWidth
            ),
            BoardLineType.OpponentSupport => (
                supportSetMaterialColour,
                opponentLineColour,
                supportLineMaterial,
                supportLineWidth
            ),
            BoardLineType.BrokenSupport => (
                brokenLineSetMaterialColour,
                brokenLineColour,
                brokenLineMaterial,
                boardLineWidth
            ),
            _ => (standOffSetMaterialColour, sharedLineColour, standOffMaterial, standOffLineWidth),
        };
        // Comes before the colours are set, so that the fixed colour has the last word over what
        // the tween leaves on the line.
        tweenLineRendererColour?.Snap(true);
        // White leaves the material's colour untinted when the colour goes into the material.
        line.StartColour = line.EndColour = inMaterial ? Colour.White : colour;
        line.WidthMultiplier = width;

        // The renderer does not free a material made with new, so without this each model change
        // would leave a copy behind.
        instantiatedMaterial?.Destroy();
        line.SharedMaterial = instantiatedMaterial = material is null
            ? null
            : new(material) { Name = $"Material for Board Line ({material.Name})" };
        if (inMaterial)
            instantiatedMaterial?.SetColour("_OverlayColour", colour);
    }

    void ShowContest(LineRenderer line)
    {
        // Clears the fixed colour of an earlier type. The tween's two ends must be set before
        // Play, which is not awaited.
        line.StartColour = line.EndColour = Colour.White;
        tweenLineRendererColour?.Start = playerLineColour;
        tweenLineRendererColour?.End = opponentLineColour;
        tweenLineRendererColour?.Play(true).Forget();
    }
}
