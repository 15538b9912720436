namespace QuillmoorGames.Velk.Scenes.Map;

/// <summary>What a wide window shows on both sides of the painted city: open water, and the islets in it.</summary>
static class OpenSea
{
    const float Width = 720;
    const float Height = 2 * CityTiles.Radius;
    const float SwellWidth = 240;

    static readonly Sprite Water = new(CityPainter.OpenSea(SwellWidth, Height))
    {
        Uv = new(0, 0, Width / SwellWidth, 1),
    };

    static readonly Sprite Moonlight = CityPainter.MoonlitWater(340, 240);

    static readonly (Sprite Picture, Vector2 Place)[] Islets =
    [
        .. CityPlan.Islets.Select(islet => (CityPainter.Islet(islet), islet.Islands[0].Centre)),
    ];

    public static SceneObject Build()
    {
        var sea = new SceneObject("Open sea", new SortingGroup { SortingLayer = Layers.Background, SortingOrder = -1 });
        // It lies on the ground, with north at the top.
        sea.Transform.LocalRotation = Quaternion.Euler(90, 0, 0);
        return sea.WithChildren([
                Lying(Water, new(-CityTiles.Radius - Width / 2, 0), order: 0),
                Lying(Water, new(CityTiles.Radius + Width / 2, 0), order: 0),
                Lying(Moonlight, new(-895, -40), order: 1),
                Lying(Moonlight, new(900, 185), order: 1),
                .. Islets.Select(islet => Lying(islet.Picture, islet.Place, order: 2)),
            ])
            .Also(self => self.SetLayerRecursively(MapScene.RenderLayer));
    }

    static SceneObject Lying(Sprite sprite, Vector2 place, int order)
    {
        var thing = new SceneObject(sprite.Name, new SpriteRenderer { Sprite = sprite, SortingOrder = order });
        // On the page, y points south.
        thing.Transform.LocalPosition = new(place.X, -place.Y, 0);
        return thing;
    }
}
