using QuillmoorGames.Velk.Game.Ftue;
using QuillmoorGames.Velk.Game.Match.Controls;

namespace QuillmoorGames.Velk.Scenes;

public static partial class TutorialOverlays
{
    const string EndTurnFocusId = "end_turn";

    /// <summary>The stages of the scripted match that wait for the turn to be ended, and bring no words of their own.</summary>
    static readonly string[] SilentEndTurnStages = ["third_turn", "fourth_turn"];

    /// <summary>Leaves a window in its graphic, which is soft for a part of the window's own size beyond each edge.</summary>
    static readonly ShaderEffect CutOut = new(
        """
        uniform float _MinX;
        uniform float _MinY;
        uniform float _MaxX;
        uniform float _MaxY;

        half4 main(float2 uv) {
            float2 low = float2(_MinX, _MinY);
            float2 high = float2(_MaxX, _MaxY);
            float2 softness = max((high - low) * float2(0.2, 0.55), 0.0001);
            float2 beyond = max(max(low - uv, uv - high), 0) / softness;
            return half4(smoothstep(0.0, 1.0, length(beyond)));
        }
        """
    );

    /// <summary>The match's own popups: a shade over all but the end-turn button, when that is all there is left to do.</summary>
    /// <param name="controller">Shows them for their stages.</param>
    /// <param name="endTurnArea">Where the button stands, which the shade leaves in the light.</param>
    public static FtuePopupViewModel MatchPopups(FtuePopupControllerViewModel controller, SceneObject endTurnArea)
    {
        endTurnArea.Add(new UIFocusElement { id = EndTurnFocusId });
        var popup = EndTurnSpotlight();
        controller.popups =
        [
            .. SilentEndTurnStages.Select(stage => new FtuePopupControllerViewModel.PopupDefinition(
                stage,
                IsBlocking: false,
                popup
            )),
        ];
        return popup;
    }

    static FtuePopupViewModel EndTurnSpotlight()
    {
        var view = new FtuePopupViewModel { locString = Strings.TutorialEndTurn };
        var shade = Part(new Image { Colour = Palette.Deep.WithAlpha(0.5f) })
            .Ghost()
            .With(new FtuePopupBackgroundController { id = EndTurnFocusId, material = new(CutOut) });
        var panel = GuideSayingAbove(view.locText = Body().SpeltBy(view).Localised());
        return Layer(Layers.Bars, shade, Portrait(panel)).As(view).Fades().Hidden();
    }
}
