using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The camera parameters of one render pass.</summary>
readonly record struct RenderView(
    Matrix4x4 WorldToCamera, Matrix4x4 Projection, Vector3 Position, RenderTexture? Target,
    CameraBackground Background, Color BackgroundColor, bool PostProcessing);
