global using System.Numerics;
global using Tamberlyn.Engine;
