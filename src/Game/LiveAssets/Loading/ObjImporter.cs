using System.Globalization;

namespace QuillmoorGames.Velk.Game.LiveAssets;

/// <summary>Reads Wavefront OBJ files. Faces are fanned into triangles, and every corner is a vertex of its own.</summary>
public static class ObjImporter
{
    /// <summary>Geometry with one position, normal and texture coordinate for each corner of each face.</summary>
    public readonly record struct MeshData(Vector3[] Vertices, Vector3[] Normals, Vector2[] UV, int[] Triangles);

    /// <summary>What a face's corner refers to, counted from 1; 0 where it has none.</summary>
    readonly record struct Corner(int Position, int UV, int Normal);

    /// <summary>Reads and parses on a worker thread. The renderer lights nothing, so the normals are left out.</summary>
    public static async Task<Mesh> ImportFile(string filePath, string id, bool flipX)
    {
        var data = await Worker.Run(() => Parse(File.ReadAllText(AssetFileNames.ToLocalPath(filePath)), flipX));
        return new Mesh(data.Vertices, data.Triangles, data.UV) { Name = id };
    }

    /// <summary>Fails with an <see cref="InvalidDataException"/> on a bad number, or an index outside its list.</summary>
    public static MeshData Parse(string entireText, bool flipX)
    {
        var mesh = new MeshStruct();
        foreach (var line in entireText.Split('\n'))
            mesh.Read(line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries), flipX);
        return mesh.Unroll();
    }

    /// <summary>The file's lists as it gives them.</summary>
    sealed class MeshStruct
    {
        readonly List<Vector3> vertices = [];
        readonly List<Vector3> normals = [];
        readonly List<Vector2> uvs = [];
        readonly List<Corner> corners = [];
        readonly List<int> triangles = [];

        public void Read(string[] line, bool flipX)
        {
            switch (line)
            {
                case ["v", var x, var y, var z, ..]:
                    vertices.Add(new Vector3(flipX ? -Number(x) : Number(x), Number(y), Number(z)));
                    break;
                case ["vn", var x, var y, var z, ..]:
                    normals.Add(new Vector3(Number(x), Number(y), Number(z)));
                    break;
                case ["vt", var u, var v, ..]:
                    uvs.Add(new Vector2(Number(u), Number(v)));
                    break;
                case ["v" or "vn" or "vt", ..]:
                    throw new InvalidDataException($"Too few numbers in '{string.Join(' ', line)}'.");
                case ["f", .. var face]:
                    AddFace(face);
                    break;
            }
        }

        public MeshData Unroll() =>
            new(
                [.. corners.Select(corner => Find(vertices, corner.Position))],
                [.. corners.Select(corner => corner.Normal == 0 ? default : Find(normals, corner.Normal))],
                [.. corners.Select(corner => corner.UV == 0 ? default : Find(uvs, corner.UV))],
                [.. triangles]
            );

        void AddFace(string[] face)
        {
            var first = corners.Count;
            foreach (var pieces in face.Select(corner => corner.Split('/', 3)))
                corners.Add(new Corner(Index(pieces, 0), Index(pieces, 1), Index(pieces, 2)));
            for (var next = first + 2; next < corners.Count; next++)
                triangles.AddRange(first, next - 1, next);
        }

        static TItem Find<TItem>(List<TItem> items, int index) =>
            index >= 1 && index <= items.Count
                ? items[index - 1]
                : throw new InvalidDataException($"Index {index} is outside a list of {items.Count}.");

        static float Number(string text) =>
            float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            && float.IsFinite(number)
                ? number
                : throw new InvalidDataException($"'{text}' is not a number.");

        static int Index(string[] pieces, int position) =>
            pieces.ElementAtOrDefault(position) switch
            {
                null or "" => 0,
                var text when int.TryParse(text, CultureInfo.InvariantCulture, out var index) => index,
                var text => throw new InvalidDataException($"'{text}' is not an index."),
            };
    }
}
