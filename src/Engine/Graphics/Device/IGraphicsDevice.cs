using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The rendering backend. Main thread only.</summary>
interface IGraphicsDevice : IDisposable
{
    /// <summary>Deletes disposed GPU resources.</summary>
    void BeginFrame();

    /// <summary>Renders the shadow map for the next view.</summary>
    void DrawShadows(in View sun, DrawQueue queue);

    /// <summary>Clears the view's target, then draws the sorted queue.</summary>
    void Draw(in View view, DrawQueue queue);

    /// <summary>Applies post-processing. Call it after everything in the view has been drawn.</summary>
    void Finish(in View view);

    /// <summary>Clears the screen to black, for frames in which no camera renders to it.</summary>
    void Clear();

    /// <summary>Draws a canvas on top of the target's contents.</summary>
    void Draw(InterfacePicture canvasMesh, in Matrix4x4 toClip, RenderTexture? target, bool testsDepth);

    Texture2D Read(RenderTexture texture);
}
