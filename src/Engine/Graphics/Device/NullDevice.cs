/*
 * Satisfies the device interface without a GPU: frame, draw and clear calls have empty bodies, so
 * no state carries from one call to the next.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Draws nothing, for servers and tests.</summary>
sealed class NullDevice : IGraphicsDevice
{
    public void BeginFrame() { }

    public void DrawShadows(in RenderView sun, DrawQueue queue) { }

    public void Draw(in RenderView view, DrawQueue queue) { }

    public void EndView(in RenderView view) { }

    public void Clear() { }

    public void Draw(UiDrawList canvasMesh, in Matrix4x4 toClip, RenderTexture? target, bool testsDepth) { }

    /// <summary>
    /// Pixels come back solid black at the texture's own size, whatever was drawn to it before.
    /// </summary>
    public Texture2D ReadPixels(RenderTexture texture)
    {
        var result = new Texture2D(texture.Width, texture.Height);
        result.Fill(Color.Black);
        return result;
    }

    public int CountObjects() => 0;

    public void Dispose() { }
}
