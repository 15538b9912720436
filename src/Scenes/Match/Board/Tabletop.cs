namespace QuillmoorGames.Velk.Scenes;

/// <summary>What the match's world is built with. The camera looks straight down, and +z is up the screen.</summary>
public static class Tabletop
{
    /// <summary>Screen units that one world unit covers at the height of the table.</summary>
    public const float PixelsPerUnit = 28;
    public const float CameraHeight = 120;

    /// <summary>A card on the board against one at scale 1.</summary>
    public const float CardScale = 1.25f;

    /// <summary>How far below the top of the screen the Prince's seat lies.</summary>
    public const float CentreFromTop = 820;

    /// <summary>How far above the screen's middle that is, unless the table is seen from nearer.</summary>
    public const float SeatHeight = Sizes.ScreenHeight / 2 - CentreFromTop;

    public static readonly Quaternion LyingFlat = Quaternion.Euler(90, 0, 0);
    public static readonly Vector3 CameraPosition = new(
        0,
        CameraHeight,
        (CentreFromTop - Sizes.ScreenHeight / 2) / PixelsPerUnit
    );

    /// <summary>The point at a height that is seen so far right of the screen's middle and so far below its top.</summary>
    public static Vector3 Seen(float right, float fromTop, float height = 0) =>
        new Vector3(right, 0, Sizes.ScreenHeight / 2 - fromTop) * (1 - height / CameraHeight) / PixelsPerUnit
        + CameraPosition with
        {
            Y = height,
        };

    public static SceneObject Node(string name, params IEnumerable<ISceneNode?> children) =>
        new SceneObject(name).WithChildren(children);

    public static T Node<T>(T component, params IEnumerable<ISceneNode?> children)
        where T : Component => Node(typeof(T).Name, children).Add(component);

    public static Transform Spot(string name, Vector3 position) => Node(name).Placed(position).Transform;

    public static MeshRenderer Drawn(Mesh? mesh, Material? material) =>
        Node(new MeshRenderer { Mesh = mesh, SharedMaterial = material });

    /// <summary>A picture that lies on the table.</summary>
    public static SceneObject Decal(Sprite sprite, Colour colour, float width, float? depth = null) =>
        Node("Decal", Upright(sprite, colour, width, depth).Flat());

    /// <summary>A picture in the plane of a card's face.</summary>
    public static SceneObject Upright(Sprite sprite, Colour colour, float width, float? height = null) =>
        Node(
            new SpriteRenderer
            {
                Sprite = sprite,
                Colour = colour,
                Size = new(width, height ?? width),
            }
        ).SceneObject;

    public static Material Paint(Colour colour, Texture? texture = null, BlendMode blend = BlendMode.Alpha) =>
        new()
        {
            Colour = colour,
            MainTexture = texture,
            Blend = blend,
            Cull = CullMode.Off,
        };

    extension<T>(T node)
        where T : ISceneNode
    {
        public T Placed(Vector3 position) => node.Also(self => self.SceneObject.Transform.LocalPosition = position);

        public T Placed(float x, float z) => node.Placed(new Vector3(x, 0, z));

        /// <summary>Lays something that faces -z on the table.</summary>
        public T Flat() => node.Also(self => self.SceneObject.Transform.LocalRotation = LyingFlat);

        /// <summary>Draws the node and its children, in their order, at one of the <see cref="Strata"/>.</summary>
        public T InStratum(int order) =>
            node.With(new SortingGroup { SortingLayer = Layers.Background, SortingOrder = order });
    }
}

/// <summary>The order in which the world is painted. All of it lies beneath the effects and the interface.</summary>
public static class Strata
{
    public const int Backdrop = -60;
    public const int Table = -50;
    public const int Grooves = -40;
    public const int Lines = -30;
    public const int Slots = -20;
    public const int Highlights = -10;
    public const int Lights = -9;
    public const int Coins = -8;
    public const int Shadows = -5;
    public const int Cards = 10;
    public const int Covers = 25;
    public const int OpponentHand = 30;
    public const int PlayerHand = 50;
    public const int RaisedCard = 70;
    public const int Abilities = 80;
    public const int Speech = 90;
}
