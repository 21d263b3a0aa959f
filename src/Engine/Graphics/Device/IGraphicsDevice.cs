using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>What carries out the drawing. All calls come from the main thread.</summary>
interface IGraphicsDevice : IDisposable
{
    /// <summary>Frees what is no longer used.</summary>
    void BeginFrame();

    /// <summary>Notes how far the sun's light reaches, for the next view that is drawn.</summary>
    void DrawShadows(in View sun, DrawQueue queue);

    /// <summary>Clears as the view asks, then draws the sorted queue.</summary>
    void Draw(in View view, DrawQueue queue);

    /// <summary>Everything of the view is drawn; effects over the whole picture follow.</summary>
    void Finish(in View view);

    /// <summary>Makes the screen black where no camera fills it.</summary>
    void Clear();

    /// <summary>Draws a canvas over what is there.</summary>
    void Draw(InterfacePicture picture, in Matrix4x4 toClip, RenderTexture? target, bool testsDepth);

    Texture2D Read(RenderTexture texture);
}
