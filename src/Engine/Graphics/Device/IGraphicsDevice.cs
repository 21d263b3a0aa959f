using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The rendering backend. Main thread only.</summary>
interface IGraphicsDevice : IDisposable
{
    /// <summary>Deletes disposed GPU resources.</summary>
    void BeginFrame();

    /// <summary>Renders the shadow map for the next view.</summary>
    void DrawShadows(in RenderView sun, DrawQueue queue);

    /// <summary>Clears the view's target, then draws the sorted queue.</summary>
    void Draw(in RenderView view, DrawQueue queue);

    /// <summary>Applies post-processing. Call it after everything in the view has been drawn.</summary>
    void EndView(in RenderView view);

    /// <summary>Clears the screen to black, for frames in which no camera renders to it.</summary>
    void Clear();

    /// <summary>Draws a canvas on top of the target's contents.</summary>
    void Draw(UiDrawList canvasMesh, in Matrix4x4 toClip, RenderTexture? target, bool testsDepth);

    Texture2D ReadPixels(RenderTexture texture);

    /// <summary>The number of objects that the driver holds for this device. Slow.</summary>
    int CountObjects();
}
