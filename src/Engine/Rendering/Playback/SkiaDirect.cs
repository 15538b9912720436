/*
 * Passes vertices, uniforms and shaders straight to Skia's C functions as raw handles. Both public
 * methods follow one pattern: make native objects from the caller's spans, hand them to a canvas
 * or a paint, then release them. No managed object owns these handles, so each one made here must
 * be released here, exactly once.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Games.Quillmoor.Engine.Rendering;

/// <summary>Calls whose arguments Skia keeps in objects of its own, for each of which SkiaSharp would allocate a wrapper.</summary>
static partial class SkiaDirect
{
    const string Library = "libSkiaSharp";

    /// <summary>
    /// The three spans run in parallel, one entry to a vertex, and every three vertices form a
    /// triangle. Skia reads as many uvs and colours as there are positions, so neither span may be
    /// shorter.
    /// </summary>
    public static void DrawTriangles(
        SKCanvas canvas,
        ReadOnlySpan<SKPoint> positions,
        ReadOnlySpan<SKPoint> uvs,
        ReadOnlySpan<SKColor> colours,
        SKPaint paint
    )
    {
        var vertices = MakeVertices(
            SKVertexMode.Triangles,
            positions.Length,
            MemoryMarshal.AsBytes(positions),
            MemoryMarshal.AsBytes(uvs),
            MemoryMarshal.AsBytes(colours),
            indexCount: 0,
            indices: 0
        );
        // Modulate multiplies each vertex colour with the paint's shader, so white vertices leave
        // a texture's colours as they are.
        DrawVertices(canvas.Handle, vertices, SKBlendMode.Modulate, paint.Handle);
        ReleaseVertices(vertices);
    }

    /// <summary>Gives a paint an effect, with its numbers and its shaders' handles in the order of their declarations.</summary>
    public static void SetEffect(
        SKPaint paint,
        SKRuntimeEffect effect,
        ReadOnlySpan<float> numbers,
        ReadOnlySpan<nint> shaders
    )
    {
        // The size is in bytes: three numbers make 12.
        var uniforms = MakeData(numbers, numbers.Length * sizeof(float));
        var shader = MakeShader(effect.Handle, uniforms, shaders, shaders.Length, localMatrix: 0);
        SetShader(paint.Handle, shader);
        // The paint holds a reference of its own to the shader, and the shader to its uniforms, so
        // these releases give up only the references made here.
        ReleaseShader(shader);
        ReleaseData(uniforms);
    }

    [LibraryImport(Library, EntryPoint = "sk_vertices_make_copy")]
    private static partial nint MakeVertices(
        SKVertexMode mode,
        int count,
        ReadOnlySpan<byte> positions,
        ReadOnlySpan<byte> uvs,
        ReadOnlySpan<byte> colours,
        int indexCount,
        nint indices
    );

    [LibraryImport(Library, EntryPoint = "sk_canvas_draw_vertices")]
    private static partial void DrawVertices(nint canvas, nint vertices, SKBlendMode mode, nint paint);

    [LibraryImport(Library, EntryPoint = "sk_vertices_unref")]
    private static partial void ReleaseVertices(nint vertices);

    [LibraryImport(Library, EntryPoint = "sk_data_new_with_copy")]
    private static partial nint MakeData(ReadOnlySpan<float> values, nint bytes);

    [LibraryImport(Library, EntryPoint = "sk_data_unref")]
    private static partial void ReleaseData(nint data);

    [LibraryImport(Library, EntryPoint = "sk_runtimeeffect_make_shader")]
    private static partial nint MakeShader(
        nint effect,
        nint uniforms,
        ReadOnlySpan<nint> children,
        nint childCount,
        nint localMatrix
    );

    [LibraryImport(Library, EntryPoint = "sk_paint_set_shader")]
    private static partial void SetShader(nint paint, nint shader);

    [LibraryImport(Library, EntryPoint = "sk_shader_unref")]
    private static partial void ReleaseShader(nint shader);
}
